/*
 * Picks the message for a validation error. For a wrong format it adds the limit that the number
 * is compared with, read from the buffers at that moment.
 */
import type { Translate } from 'component-kit/i18n/translate';
import { type NumericCompare, NumericCompareType } from 'questionpath';
import { QuestionPathModule } from '../module/QuestionPathModule';
import { EntryValidationError } from './EntryValidationError';
import type { TypedEntry } from './TypedEntry';

/** The message under the field; nothing for errors that a screen words itself. */
export function getErrorText(
  { numericCompare }: TypedEntry,
  error: EntryValidationError,
  translate: Translate,
  mandatory = false,
): string | undefined {
  switch (error) {
    case EntryValidationError.None:
      // Empty text means that there is no error, while undefined in the default case leaves the
      // wording to the screen.
      return '';
    case EntryValidationError.InvalidFormat: {
      const text = translate(
        'questionPath.errors.InvalidInput',
        'Your input is not valid. please try again.',
      );
      // Without a comparison, or with an empty buffer, the message goes out without brackets.
      const limit = numericCompare && getLimit(numericCompare);
      return limit ? `${text} (${limit})` : text;
    }
    case EntryValidationError.MustNotBeZero:
      return translate('questionPath.errors.cantBeZero', 'Please enter a number not equal to zero.');
    case EntryValidationError.MustNotBeNegative:
      return translate(
        'questionPath.errors.cantBeNegative',
        'Please enter a number bigger than or equal to zero.',
      );
    case EntryValidationError.NotAMod97Value:
      return translate('questionPath.errors.mod97', 'This is not a valid Modulo 97 number.');
    case EntryValidationError.MustNotBeEmpty:
      // The same error is worded differently for a field that has to be filled in.
      return mandatory
        ? translate('questionPath.errors.mandatoryInput', 'This field is mandatory.')
        : translate('questionPath.errors.canNotBeEmpty', 'This input field cannot be empty.');
    default:
      return undefined;
  }
}

/** The buffer is the left side of the comparison, what the driver types the right one. */
const signs: Readonly<Record<NumericCompareType, string>> = {
  [NumericCompareType.EqualTo]: '=',
  [NumericCompareType.NotEqualTo]: '≠',
  [NumericCompareType.GreaterThan]: '<',
  [NumericCompareType.GreaterThanOrEqualTo]: '≤',
  [NumericCompareType.LessThan]: '>',
  [NumericCompareType.LessThanOrEqualTo]: '≥',
};

/** In signs, which every driver reads: "≥ 120500". */
function getLimit({ compareBuffer, compareType }: NumericCompare): string | undefined {
  // Buffers are read through the module's provider; without a provider there is no value, and so
  // no limit.
  const value = QuestionPathModule.getBufferProvider()?.getBuffers().getString(compareBuffer);
  // The sign is turned round to read from the driver's side. With 120500 in the buffer and
  // LessThanOrEqualTo, the buffer must be at most the typed number, so the driver sees "≥ 120500".
  const sign = signs[compareType];
  return value && sign && `${sign} ${value}`;
}
