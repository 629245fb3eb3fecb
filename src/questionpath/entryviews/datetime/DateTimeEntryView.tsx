import { Button } from 'component-kit/basics/Button';
import { Typography } from 'component-kit/basics/Typography';
import { Dialog } from 'component-kit/dialogs/Dialog';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { ErrorRow } from 'component-kit/inputs/ErrorRow';
import { useTheme } from 'component-kit/themes/useTheme';
import { formatDateTime } from 'component-kit/utils/formatDateTime';
import { type DateTimeEntry, StringData } from 'questionpath';
import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useStore } from 'react-redux';
import { useTimeZone } from '@/core/store/selectors';
import type { RootState } from '@/core/store/storeTypes';
import { DateTimePicker, type DateTimePickerProps, isPickerDialog } from '@/platform/screen/DateTimePicker';
import { isProposedTime } from '@/questionpath/answers/proposedTime';
import { serverText } from '@/questionpath/serverText';
import { getActionTypeName } from '@/questionpath/state/QuestionPathState';
import type { ChangeViewProps } from '@/questionpath/workflowTypes';
import { getRecordedData } from '../givenAnswers';
import { DateTimeField } from './DateTimeField';
import {
  dateTimePickerSelectionModes,
  getDateTimeFormat,
  getDateTimePickerSelectionModeFromMask,
} from './dateTimeMasks';
import { joinDateTime, judgeDateTime, splitDateTime } from './dateTimeTexts';
import { getPickerStart, getStartTexts } from './startValues';

/** A question for a date, a time or both: typed, or picked from the system's calendar and clock. */
export function DateTimeEntryView({
  question,
  lastAnswer,
  actionType,
  containerStyle,
  onChange,
}: ChangeViewProps<DateTimeEntry>) {
  const t = useTranslate();
  const { colors } = useTheme();
  const store = useStore<RootState>();
  const kind = getActionTypeName(actionType);
  const timezone = useTimeZone();
  const asked = useMemo(() => getDateTimeFormat(question), [question]);
  const recorded = getRecordedData<string>(lastAnswer);
  const [startTexts] = useState(() => {
    const { questionPath } = store.getState();
    const activityTime = questionPath[kind].currentActionTime;
    return getStartTexts(question, { recorded, asked, buffers: questionPath, activityTime, timezone });
  });
  const [texts, setTexts] = useState(startTexts);
  const [picker, setPicker] = useState<Pick<DateTimePickerProps, 'mode' | 'start'>>();

  const { answer, isInvalid } = useMemo(
    () => judgeDateTime(question, asked, texts),
    [question, asked, texts],
  );
  const isProposal =
    question.proposeCurrentTime && texts === startTexts && (!lastAnswer || isProposedTime(lastAnswer));
  const report = useEffectEvent(() => {
    if (answer) onChange(answer, question.autoSelect || (isProposal && 'proposed'));
    // Another page can come while the driver is still typing.
    else if (isInvalid) onChange(new StringData(joinDateTime(texts), false), 'never');
    else onChange();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: whatever changes the texts is judged anew
  useEffect(() => report(), [texts]);

  const hasTwoFields = asked?.hasTwoFields ?? false;
  const isTimeOnly =
    asked && getDateTimePickerSelectionModeFromMask(asked.format) === dateTimePickerSelectionModes.time;
  const title = serverText(question.textId);
  const error = isInvalid
    ? t('questionPath.errors.invalidFormat', 'Please use the correct format: {{format}}', {
        format: asked?.maskText ?? '',
      })
    : undefined;

  const openPicker = (mode: 'date' | 'time') => {
    if (!asked) return;
    const start = getPickerStart(asked, [texts, splitDateTime(recorded ?? '')], timezone);
    setPicker({ mode, start });
  };
  /** The picker works in device time, so the picked time is formatted in device time: as the driver saw it. */
  const take = (picked: Date) => {
    setPicker(undefined);
    if (!asked) return;
    if (picker?.mode === 'time' && hasTwoFields)
      setTexts({ ...texts, time: formatDateTime(picked, asked.timeFormat) });
    else setTexts({ ...texts, date: formatDateTime(picked, asked.dateFormat) });
  };

  return (
    <ScrollView
      style={containerStyle}
      contentContainerStyle={styles.content}
      keyboardShouldPersistTaps="handled"
    >
      <Typography variant="h6">{title ?? ''}</Typography>
      <DateTimeField
        position={1}
        label={title}
        text={texts.date}
        limit={asked?.dateFormat.length}
        format={asked?.format}
        placeholder={asked?.placeholders[0]}
        error={hasTwoFields ? undefined : error}
        icon={isTimeOnly ? 'access-time' : 'calendar-today'}
        onChange={(date) => setTexts({ ...texts, date })}
        onOpenPicker={asked && (() => openPicker(isTimeOnly ? 'time' : 'date'))}
      />
      {hasTwoFields && (
        <DateTimeField
          position={2}
          text={texts.time}
          limit={asked?.timeFormat.length}
          format={asked?.timeFormat}
          placeholder={asked?.placeholders[1]}
          icon="access-time"
          onChange={(time) => setTexts({ ...texts, time })}
          onOpenPicker={() => openPicker('time')}
        />
      )}
      {hasTwoFields && error ? (
        <ErrorRow
          text={error}
          color={colors.tokens.text.error}
          style={styles.error}
          textStyle={{ color: colors.tokens.text.error }}
        />
      ) : null}
      {picker && <DateTimePickerBox {...picker} onPick={take} onDismiss={() => setPicker(undefined)} />}
    </ScrollView>
  );
}

/** The system's picker. Where it is no dialog of its own, it is shown in a box with the button "OK". */
function DateTimePickerBox(props: DateTimePickerProps) {
  return isPickerDialog ? <DateTimePicker {...props} /> : <PickerInBox {...props} />;
}

function PickerInBox({ start, onPick, onDismiss, ...props }: DateTimePickerProps) {
  const t = useTranslate();
  const [picked, setPicked] = useState(start);
  return (
    <Dialog onBackdropPress={onDismiss} containerStyle={styles.box}>
      <DateTimePicker {...props} start={start} onPick={setPicked} onDismiss={onDismiss} />
      <View style={styles.buttons}>
        <Button variant="text" testID="DateTime_cancel_btn" onPress={onDismiss}>
          {t('questionPath.details.cancelButtonTitle', 'Cancel')}
        </Button>
        <Button variant="text" testID="DateTime_okay_btn" onPress={() => onPick(picked)}>
          {t('questionPath.details.okButtonTitle', 'OK')}
        </Button>
      </View>
    </Dialog>
  );
}

const styles = StyleSheet.create({
  content: { gap: 8 },
  error: { flexDirection: 'row' },
  box: { maxWidth: 400, padding: 16, gap: 16 },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', gap: 8 },
});
