import { Typography } from 'component-kit/basics/Typography';
import type { Translate } from 'component-kit/i18n/TranslateContext';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Alert } from 'component-kit/layout/Alert';
import {
  EntryDataFactory,
  FontStyleType,
  type InfoMessageEntry,
  InfoMessageType,
  QuestionPathBuffers,
} from 'questionpath';
import { useEffect, useEffectEvent } from 'react';
import { ScrollView, StyleSheet, type TextStyle } from 'react-native';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { BufferProviderImpl, TextProviderImpl } from '../module/engineProviders';
import { type BufferMaps, composeText } from '../overview/bufferTexts';
import { useBuffers } from '../overview/useBuffers';
import type { AnswerViewProps } from '../workflowTypes';

/** A message that the driver only has to read. Its text is recorded as the answer. */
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

/** The buffers are read from the state, which has them also after a restart in the middle of the path. */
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

/** The word that tells how severe a message is. */
export function getPrefix(type: InfoMessageType | undefined, translate: Translate): string {
  switch (type) {
    case InfoMessageType.Info:
      return translate('questionPath.details.infoMessageType.info', 'Info');
    case InfoMessageType.Warning:
      return translate('questionPath.details.infoMessageType.warning', 'Warning');
    case InfoMessageType.Critical:
      return translate('questionPath.details.infoMessageType.critical', 'Critical');
    default:
      return '';
  }
}

/** The properties of `Typography` for one piece of the body. */
export function getStyle(fontStyle: FontStyleType): { variant?: 'body1Bold'; style?: TextStyle } {
  const underlined = { style: { textDecorationLine: 'underline' } } as const;
  switch (fontStyle) {
    case FontStyleType.Bold:
      return { variant: 'body1Bold' };
    case FontStyleType.Underline:
      return underlined;
    case FontStyleType.BoldAndUnderline:
      return { variant: 'body1Bold', ...underlined };
    default:
      return {};
  }
}

/** The properties of `Alert` for the title. */
export function getTitleStyle(
  fontStyle: FontStyleType | undefined,
  text: string,
): { title: string } | { message: string } {
  return fontStyle === FontStyleType.Bold ? { title: text } : { message: text };
}

const styles = StyleSheet.create({
  content: { gap: 16 },
});
