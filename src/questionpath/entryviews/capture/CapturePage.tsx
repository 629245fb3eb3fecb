import { useTranslate } from 'component-kit/i18n/TranslateContext';
import type { AlphaNumericEntry } from 'questionpath';
import type { ReactNode } from 'react';
import { ScrollView, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import type { CommentWithAddButtonProps } from '../../workflowTypes';
import { CommentWithAddButton } from '../CommentWithAddButton';
import { getTypedText } from './getTypedText';

interface CapturePageProps extends Pick<CommentWithAddButtonProps, 'hideComment' | 'addButton'> {
  commentField: AlphaNumericEntry;
  comment: string | undefined;
  onComment: (comment: string | undefined) => void;
  containerStyle?: StyleProp<ViewStyle>;
  /** What was captured so far. */
  children: ReactNode;
}

/** Pages or pictures with a comment on them, and the button that adds one more. */
export function CapturePage({
  commentField,
  comment,
  onComment,
  containerStyle,
  children,
  ...others
}: CapturePageProps) {
  const t = useTranslate();
  return (
    <ScrollView
      style={containerStyle}
      contentContainerStyle={styles.content}
      keyboardShouldPersistTaps="handled"
    >
      <CommentWithAddButton
        {...others}
        question={commentField}
        feedback={{ entryData: comment }}
        // An emptied field keeps the comment.
        onChange={(typed) => onComment(getTypedText(typed) || comment)}
        placeHolder={t('planningPage.workflow.placeholder', 'Add a comment (Optional)')}
      />
      {children}
    </ScrollView>
  );
}

const styles = StyleSheet.create({ content: { gap: 16 } });
