import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { ListItemCheckBox } from 'component-kit/lists/ListItemCheckBox';
import { StyleSheet, View } from 'react-native';
import type { AnswerCallback } from '@/questionpath/workflowTypes';
import { AlphaNumericEntryView } from '../typed/AlphaNumericEntryView';
import type { CommentedRow } from './createCommentedRows';

interface CommentedRowViewProps {
  row: CommentedRow;
  /** The cursor goes into the comment of this row. */
  isFocused: boolean;
  onToggle: () => void;
  onFocusChange: (isFocused: boolean) => void;
  onComment: AnswerCallback;
  onError: (hasError: boolean) => void;
}

export function CommentedRowView({
  row: { key, text, field, checked, comment },
  isFocused,
  onToggle,
  onFocusChange,
  onComment,
  onError,
}: CommentedRowViewProps) {
  const t = useTranslate();
  return (
    <View>
      <ListItemCheckBox
        testID={`commentedRow${key}`}
        accessibilityLabel={text}
        title={text}
        checked={checked}
        onPress={onToggle}
        style={styles.row}
      />
      {checked && (
        <AlphaNumericEntryView
          question={field}
          feedback={{ entryData: comment }}
          customError
          autoFocus={isFocused}
          placeholder={t('planningPage.workflow.setProblemPage.helperText', 'Type your comment')}
          containerStyle={styles.comment}
          testID={`comment${key}`}
          onFocus={() => onFocusChange(true)}
          onBlur={() => onFocusChange(false)}
          onChange={onComment}
          isError={onError}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 56, gap: 20 },
  comment: { marginStart: 44, marginBottom: 16 },
});
