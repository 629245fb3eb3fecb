import type { AlphaNumericEntry, Entry, NumericEntry } from 'questionpath';

type TextFields = Pick<
  AlphaNumericEntry,
  'mask' | 'keyboard' | 'storage' | 'displayFromStorage' | 'scanAllowed'
>;
type NumberFields = Omit<NumericEntry, keyof Entry | keyof TextFields>;

/** Any entry that something is typed for, with whatever of these it has. */
export type TypedEntry = Entry & Partial<TextFields & NumberFields>;
