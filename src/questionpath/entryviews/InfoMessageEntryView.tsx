import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Alert } from 'component-kit/layout/Alert';
import { EntryDataFactory, type InfoMessageEntry, InfoMessageType, QuestionPathBuffers } from 'questionpath';
import { useEffect, useEffectEvent } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { LogFeatures } from '../../core/logging/LogFeatures';
import { logger } from '../../core/logging/logger';
import { BufferProviderImpl } from '../module/BufferProviderImpl';
import { TextProviderImpl } from '../module/TextProviderImpl';
import { composeText } from '../overview/composeText';
import type { BufferMaps } from '../overview/getBufferValue';
import { getPrefix, getStyle, getTitleStyle } from '../overview/infoMessageStyle';
import { useBuffers } from '../overview/useBuffers';
import type { AnswerViewProps } from '../workflowTypes';

/** A message that the driver only has to read. What it said is recorded as the answer. */
export function InfoMessageEntryView({
  question,
  onAnswer,
  containerStyle,
}: AnswerViewProps<InfoMessageEntry>) {
  const t = useTranslate();
  const buffers = useBuffers();
  const prefix = getPrefix(question.type, t);
  const title = composeText(question.titleParts, buffers, true) || prefix;
  const body = composeText(question.bodyParts, buffers);

  const answer = useEffectEvent(onAnswer);
  const record = useEffectEvent(() => createAnswer(question, prefix, buffers));
  // biome-ignore lint/correctness/useExhaustiveDependencies: each message is recorded once
  useEffect(() => {
    let isShown = true;
    record().then(
      (data) => isShown && answer(data),
      (error: unknown) =>
        logger.info(LogFeatures.QUESTIONPATH, ' InfoMessageEntry | error setting answer: ', error),
    );
    return () => {
      isShown = false;
    };
  }, [question]);

  return (
    <ScrollView style={containerStyle} contentContainerStyle={styles.content}>
      <Alert
        type={getAlertType(question.type)}
        {...getTitleStyle(question.titleParts.at(-1)?.fontStyle, title)}
      />
      <Typography>
        {body.map(({ text, fontStyle }, index) => (
          <Typography key={index} {...getStyle(fontStyle)}>
            {text}
          </Typography>
        ))}
      </Typography>
    </ScrollView>
  );
}

/** From the state, which has the buffers also when the app was started in the middle of the path. */
async function createAnswer(question: InfoMessageEntry, prefix: string, maps: BufferMaps) {
  const buffers = new QuestionPathBuffers();
  buffers.populate(maps.intBuffers, maps.doubleBuffers, maps.stringBuffers);
  const provider = new BufferProviderImpl(buffers);
  return EntryDataFactory.createInfoMessageEntryData(question, prefix, provider, new TextProviderImpl());
}

function getAlertType(type: InfoMessageType | undefined): string {
  if (type === InfoMessageType.Critical) return 'error';
  return type === InfoMessageType.Warning ? 'warning' : 'info';
}

const styles = StyleSheet.create({ content: { gap: 16 } });
