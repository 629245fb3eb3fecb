/*
 * Finds the key of the option to mark when a choice opens. The answer recorded for this question
 * comes first, then the last answer, then the buffer's proposal, and undefined marks nothing.
 */
import {
  BufferType,
  type ChoiceBase,
  type EntryData,
  type QuestionPathFeedback,
  type SelectedChoice,
} from 'questionpath';
import { LogFeatures } from '../../core/logging/LogFeatures';
import { logger } from '../../core/logging/logger';
import { type BufferMaps, getBufferValue } from '../overview/getBufferValue';
import type { ChoiceItem } from './ChoiceItem';
import { getOwnAnswer } from './getOwnAnswer';
import { readLeadingNumber } from './readLeadingNumber';

/** The option to mark at first: the one of the earlier answer, else the one that the entry's buffer proposes. */
export function getSelection(
  items: readonly ChoiceItem[],
  entry: ChoiceBase,
  feedback: QuestionPathFeedback | undefined,
  lastAnswer: EntryData | undefined,
  buffers: BufferMaps,
): number | undefined {
  // The default is worked out only when the recorded answer has no index. Index 0 is a real choice
  // and survives, since neither the default nor ?? replaces it.
  const {
    index = (lastAnswer as Partial<SelectedChoice> | undefined)?.index ?? getProposal(items, entry, buffers),
  } = getOwnAnswer<SelectedChoice>(entry, feedback) ?? {};
  // Logs whether something is marked, not what the option says.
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
  // A string buffer holds the option's text, which must match exactly to give its key.
  if (displayFromStorage.type === BufferType.String) return items.find(({ text }) => text === value)?.key;
  const number = readLeadingNumber(String(value));
  // Other buffers hold the key itself, cut to a whole number: 2.7 marks option 2.
  return number === undefined ? undefined : Math.trunc(number);
}
