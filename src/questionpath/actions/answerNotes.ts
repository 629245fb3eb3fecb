import type { ActionType, EntryData } from 'questionpath';
import { tryStep } from '@/core/utils/failures';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { RawEntryDataFactory } from '../persistence/RawEntryDataFactory';

const key = 'answerUnderWay';

/** An answer, and the place in the running path at which the driver gave it. */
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

/** The oldest first. While other work is being saved, the driver can be several answers ahead. */
let notes: readonly AnswerNote[] = [];

/**
 * Saving a path takes longer than a driver may wait for his next question. So only his answer is written down before
 * he sees it, and an app that is ended before the path is saved gives that answer again at its next start.
 */
export const answerNotes = {
  add(note: AnswerNote): Promise<void> {
    notes = [...notes, note];
    return tryStep('noting the answer', () => keyValueStore.setItem(key, JSON.stringify(notes)));
  },

  async read(): Promise<readonly AnswerNote[]> {
    const text = await keyValueStore.getItem(key);
    const stored = JSON.parse(text ?? '[]') as AnswerNote | AnswerNote[];
    // An older build kept the last note alone.
    notes = [stored].flat().flatMap((note) => {
      const answer = RawEntryDataFactory.createEntryDataFromRawData(note.answer);
      return answer ? { ...note, answer } : [];
    });
    return notes;
  },

  /**
   * To be called when the path is saved with this answer, and so with those before it. An answer whose note stays
   * behind is not given a second time.
   */
  async remove(note: AnswerNote): Promise<void> {
    const index = notes.indexOf(note);
    if (index < 0) return;
    notes = notes.slice(index + 1);
    if (notes.length === 0) await tryStep('removing the noted answers', () => keyValueStore.removeItem(key));
  },
};
