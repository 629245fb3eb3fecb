import type { AlphaNumericEntry, Entry, NumericEntry } from 'questionpath';

/** What is wrong with a typed answer. */
export enum EntryValidationError {
  None = 'None',
  MustNotBeEmpty = 'MustNotBeEmpty',
  InvalidFormat = 'InvalidFormat',
  MustNotBeZero = 'MustNotBeZero',
  MustNotBeNegative = 'MustNotBeNegative',
  NotAMod97Value = 'NotAModulo97Value',
  MandatoryField = 'MandatoryInput',
  InvalidData = 'InvalidData',
}

type TextFields = Pick<
  AlphaNumericEntry,
  'mask' | 'keyboard' | 'storage' | 'displayFromStorage' | 'scanAllowed'
>;
type NumberFields = Omit<NumericEntry, keyof Entry | keyof TextFields>;

/** Any entry that something is typed for, with whatever of these it has. */
export type TypedEntry = Entry & Partial<TextFields & NumberFields>;
