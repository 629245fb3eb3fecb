import { Button } from 'component-kit/basics/Button';
import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { TextField } from 'component-kit/inputs/TextField';
import { useTheme } from 'component-kit/themes/useTheme';
import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { saveComment } from '@/activities/history/data/saveComment';
import type { PageProps } from '@/core/pages/pageRegistry';
import { useWithoutTabBar } from '@/core/pages/useWithoutTabBar';
import type { RootState } from '@/core/store/storeTypes';

interface CommentsPageProps extends Partial<PageProps> {
  /** Absent when this is a page of its own, from which the driver goes back. */
  onClose?: () => void;
}

const maxLength = 250;

/** The driver's comment on the selected activity. It waits in the queue until the office can be reached. */
export function CommentsPage({ navigation, onClose = () => navigation?.goBack() }: CommentsPageProps) {
  const t = useTranslate();
  const { icon, text: textColors, surface } = useTheme().colors.tokens;
  const selected = useSelector(({ activities }: RootState) => activities.activityDetails);
  // Kept from the start: an event of the vehicle can select another activity while the driver writes.
  const [{ id, comments }] = useState(selected);
  const [text, setText] = useState(comments ?? '');
  const isSaved = useRef(false);

  useWithoutTabBar();

  const save = () => {
    // A second tap can come before the editor has closed.
    if (isSaved.current) return;
    isSaved.current = true;
    if (id) saveComment(id, text.trim());
    onClose();
  };

  return (
    <View style={styles.fill}>
      <ScrollView contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
        <TextField
          testID="enterCommentTextID"
          label={t('activity2point0.details.enterComment', 'Enter Comment')}
          autoFocus
          multiline
          maxLength={maxLength}
          returnKeyType="next"
          value={text}
          onChangeText={setText}
          style={styles.field}
        />
        <View testID="infoViewID" style={styles.info}>
          <Icon testID="infoIconID" size={16} color={icon.secondary}>
            info
          </Icon>
          <Typography testID="infoTextID" variant="body2" style={{ color: textColors.secondary }}>
            {t('activity2point0.details.maxCharacters', 'Maximum 250 characters')}
          </Typography>
        </View>
      </ScrollView>
      <Divider />
      <View style={styles.footer}>
        <Button
          testID="clearCommentBtnID"
          variant="text"
          width="auto"
          title={t('activity2point0.action.clearComments', 'Clear comment')}
          disabled={!text}
          style={text ? { backgroundColor: surface.state.hover } : undefined}
          onPress={() => setText('')}
        />
        <View style={styles.decision}>
          <Button
            testID="CancelBtn"
            variant="outlined"
            width="auto"
            title={t('activity2point0.action.cancel', 'Cancel')}
            onPress={() => onClose()}
          />
          <Button
            testID="SaveBtn"
            variant="contained"
            width="auto"
            title={t('activity2point0.action.save', 'Save')}
            onPress={save}
          />
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  content: { padding: 16, gap: 8 },
  field: { minHeight: 88, maxHeight: 250, textAlignVertical: 'top' },
  info: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  // Three German words do not fit in one line of a phone.
  footer: { minHeight: 52, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8, padding: 8 },
  decision: { flexGrow: 1, flexDirection: 'row', justifyContent: 'flex-end', gap: 8 },
});
