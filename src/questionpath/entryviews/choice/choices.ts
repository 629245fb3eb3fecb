import {
  BufferType,
  type ChoiceBase,
  type ChoiceDetailBase,
  type EntryData,
  InstructionType,
  type QuestionPathFeedback,
  type SelectedChoice,
  type VariableChoiceDetail,
} from 'questionpath';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { type BufferMaps, getBufferValue } from '@/questionpath/overview/bufferTexts';
import { serverText } from '@/questionpath/serverText';
import { getOwnAnswer } from '../givenAnswers';
import { readLeadingNumber } from '../typed/typedText';

/** An option as the list shows it. */
interface ChoiceItem {
  /** The index among all options, including those that are not offered. Answers name the option by it. */
  key: number;
  value: ChoiceDetailBase;
  text: string;
}

/** The text of the option. Undefined when it has none; the option is then not offered. */
export function getItemText(
  { instructionType }: ChoiceBase,
  option: ChoiceDetailBase,
  buffers: BufferMaps,
): string | undefined {
  const { displayFromStorageString, showIfBufferEmpty }: VariableChoiceDetail = option;
  if (instructionType === InstructionType.ChoiceVar && displayFromStorageString) {
    const value = getBufferValue(displayFromStorageString, buffers);
    const text = value === undefined ? undefined : String(value).trim();
    if (text) return text;
    if (text === '' && !showIfBufferEmpty) return undefined;
  }
  return serverText(option.textId);
}

/** The options that the driver can pick now. */
export function getChoices(entry: ChoiceBase, buffers: BufferMaps): ChoiceItem[] {
  return [...entry.choiceDetails.values()].flatMap((value, key) => {
    const text = value.showOnScreen ? getItemText(entry, value, buffers) : undefined;
    return text ? [{ key, value, text }] : [];
  });
}

/** The option that is marked at first: the one of the earlier answer, else the one that the entry's buffer proposes. */
export function getSelection(
  items: readonly ChoiceItem[],
  entry: ChoiceBase,
  feedback: QuestionPathFeedback | undefined,
  lastAnswer: EntryData | undefined,
  buffers: BufferMaps,
): number | undefined {
  const {
    index = (lastAnswer as Partial<SelectedChoice> | undefined)?.index ?? getProposal(items, entry, buffers),
  } = getOwnAnswer<SelectedChoice>(entry, feedback) ?? {};
  logger.info(LogFeatures.QUESTIONPATH, 'ChoiceEntryHelper | getSelection(): ', {
    entryId: entry.id,
    isMarked: index !== undefined,
    items: items.length,
  });
  return index;
}

function getProposal(
  items: readonly ChoiceItem[],
  { displayFromStorage }: ChoiceBase,
  buffers: BufferMaps,
): number | undefined {
  if (!displayFromStorage) return undefined;
  const value = getBufferValue(displayFromStorage, buffers);
  if (value === undefined) return undefined;
  if (displayFromStorage.type === BufferType.String) return items.find(({ text }) => text === value)?.key;
  const number = readLeadingNumber(String(value));
  return number === undefined ? undefined : Math.trunc(number);
}
