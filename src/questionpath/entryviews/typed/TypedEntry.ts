import type { AlphaNumericEntry, Entry, NumericEntry } from 'questionpath';

/** The errors of a typed answer. */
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

/** Any entry that is answered by typing, with those of the fields that its kind has. */
export type TypedEntry = Entry & Partial<TextFields & NumberFields>;
