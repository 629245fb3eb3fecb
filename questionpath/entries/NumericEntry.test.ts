/*
 * Checks the hint text of a numeric entry for signed, unsigned and digitless formats.
 */
import { expect, it } from 'vitest';
import { NumericEntry } from './NumericEntry';

it.each([
  { numbers: 3, decimals: 2, canBeNegative: true, hint: '(-/+)###.##' },
  { numbers: 3, decimals: 0, canBeNegative: false, hint: '(+)###' },
  { numbers: 0, decimals: 2, canBeNegative: true, hint: '' },
])('shows "$hint" for $numbers digits and $decimals decimals', ({ hint, ...format }) => {
  // `hint` is taken out first, so only the format fields are copied onto the entry.
  expect(Object.assign(new NumericEntry(1), format).getHintText()).toBe(hint);
});
