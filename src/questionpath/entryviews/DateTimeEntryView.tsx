import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { ErrorRow } from 'component-kit/inputs/ErrorRow';
import { useTheme } from 'component-kit/themes/useTheme';
import { formatDateTime } from 'component-kit/utils/formatDateTime';
import type { ActionType, DateTimeEntry, StringData } from 'questionpath';
import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { useSelector, useStore } from 'react-redux';
import type { RootState } from '../../core/store/RootState';
import type { DateTimePickerProps } from '../../platform/DateTimePicker';
import { serverText } from '../serverText';
import { getActionTypeName } from '../state/getActionTypeName';
import type { ChangeViewProps } from '../workflowTypes';
import { DateTimeField } from './datetime/DateTimeField';
import { DateTimePickerBox } from './datetime/DateTimePickerBox';
import { dateTimePickerSelectionModes } from './datetime/dateTimePickerSelectionModes';
import { getDateTimeFormat } from './datetime/getDateTimeFormat';
import { getDateTimePickerSelectionModeFromMask } from './datetime/getDateTimePickerSelectionModeFromMask';
import { getPickerStart } from './datetime/getPickerStart';
import { getStartTexts } from './datetime/getStartTexts';
import { judgeDateTime } from './datetime/judgeDateTime';
import { splitDateTime } from './datetime/splitDateTime';
import { getOwnAnswer } from './getOwnAnswer';

/** A question for a date, a time or both: typed, or picked from the system's calendar and clock. */
export function DateTimeEntryView({
  question,
  feedback,
  lastAnswer,
  actionType,
  containerStyle,
  onChange,
}: ChangeViewProps<DateTimeEntry> & { actionType?: ActionType }) {
  const t = useTranslate();
  const { colors } = useTheme();
  const store = useStore<RootState>();
  const kind = getActionTypeName(actionType);
  const timezone = useSelector(({ config }: RootState) => config.user.timezone);
  const asked = useMemo(() => getDateTimeFormat(question), [question]);
  const recorded =
    getOwnAnswer<StringData>(question, feedback)?.data ||
    (lastAnswer as Partial<StringData> | undefined)?.data;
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
  const report = useEffectEvent(() => {
    // A driver who goes back to correct an answer would else be sent on at once.
    const isReopened = texts === startTexts && store.getState().questionPath[kind].isUserEditingQuestion;
    if (answer) onChange(answer, question.autoSelect && !isReopened);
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
  /** The picker shows and gives device time, so what it gives is written as it was shown. */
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

const styles = StyleSheet.create({ content: { gap: 8 }, error: { flexDirection: 'row' } });
