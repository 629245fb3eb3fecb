import type { Entry } from '../entries/Entry';
import type { EntryData } from '../entrydata/EntryData';

export interface AutomaticAnswerProvider {
  /** The answer that needs no driver, or nothing when the driver must answer or there is no entry. */
  getAutomaticAnswerAsync(entry: Entry | undefined): Promise<EntryData | undefined>;
}
