import type { Entry } from '../entries/Entry';
import type { EntryData } from '../entrydata/EntryData';
import type { AnswerHandlerCallback } from './AnswerHandlerCallback';

export interface AnswerHandler {
  attach(callback: AnswerHandlerCallback): void;
  /** Acts on one recorded answer: keeps it in a buffer, or queues work for the end of the path. */
  handleAsync(entry: Entry, entryData: EntryData, feedbackId: number): Promise<void>;
}
