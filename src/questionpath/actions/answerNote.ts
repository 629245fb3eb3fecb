import type { ActionType, EntryData } from 'questionpath';
import { tryStep } from '@/core/utils/failures';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { RawEntryDataFactory } from '../persistence/RawEntryDataFactory';

const key = 'answerUnderWay';

/** An answer with the place in the running path that it was given at. */
export interface AnswerNote {
  actionType: ActionType;
  /** When the action was started and when the answer was given, in milliseconds since 1970. */
  actionTime: number;
  time: number;
  /** The number of answers before it. */
  position: number;
  entryId?: number;
  answer: EntryData;
}

let latest: AnswerNote | undefined;

/**
 * Saving a path takes longer than a driver may wait for his next question. So only his answer is written down before
 * he sees it, and an app that is ended before the path is saved gives that answer again at its next start.
 */
export const answerNote = {
  write(note: AnswerNote): Promise<void> {
    latest = note;
    return tryStep('noting the answer', () => keyValueStore.setItem(key, JSON.stringify(note)));
  },

  async read(): Promise<AnswerNote | undefined> {
    const text = await keyValueStore.getItem(key);
    if (!text) return undefined;
    const note = JSON.parse(text) as AnswerNote;
    const answer = RawEntryDataFactory.createEntryDataFromRawData(note.answer);
    latest = answer && { ...note, answer };
    return latest;
  },

  /** Removes the note, unless the next answer has taken its place. */
  async remove(note: AnswerNote): Promise<void> {
    if (note === latest) await tryStep('removing the noted answer', () => keyValueStore.removeItem(key));
  },
};
