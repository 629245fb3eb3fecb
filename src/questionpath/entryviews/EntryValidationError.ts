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
