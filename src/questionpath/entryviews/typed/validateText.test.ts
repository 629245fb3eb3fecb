import { translateToEnglish } from 'component-kit/i18n/TranslateContext';
import {
  AlphaNumericEntry,
  BufferReference,
  BufferType,
  DoubleNumericData,
  EmptyData,
  IntNumericData,
  KeyboardType,
  Mask,
  NumericCompare,
  NumericCompareType,
  NumericEntry,
  QuestionPathBuffers,
  StringData,
} from 'questionpath';
import { describe, expect, it, vi } from 'vitest';
import { BufferProviderImpl } from '@/questionpath/module/engineProviders';
import { QuestionPathModule } from '@/questionpath/module/QuestionPathModule';
import { getHintText, getPalletHelperText } from './fieldTexts';
import { Modulo97Helper } from './Modulo97Helper';
import type { TypedEntry } from './TypedEntry';
import { EntryValidationError } from './TypedEntry';
import { toFieldText } from './typedText';
import { createTypedAnswer } from './useTypedAnswer';
import { validateText } from './validateText';

const number = (fields: Partial<TypedEntry>): TypedEntry => Object.assign(new NumericEntry(1), fields);
const text = (fields: Partial<TypedEntry>): TypedEntry => Object.assign(new AlphaNumericEntry(1), fields);

describe('a number', () => {
  const price = number({ numbers: 5, decimals: 2 });
  const count = number({ numbers: 3, canBeZero: true });

  it.each([
    [price, '12.50', EntryValidationError.None],
    [price, '.50', EntryValidationError.None],
    [price, '12.5', EntryValidationError.InvalidFormat],
    [price, '12', EntryValidationError.InvalidFormat],
    [price, '123456.00', EntryValidationError.InvalidFormat],
    [price, '0.00', EntryValidationError.MustNotBeZero],
    [price, '', EntryValidationError.MustNotBeEmpty],
    [count, '+12', EntryValidationError.None],
    [count, '0', EntryValidationError.None],
    [count, '1234', EntryValidationError.InvalidFormat],
    [count, '-5', EntryValidationError.MustNotBeNegative],
    [count, 'abc', EntryValidationError.InvalidFormat],
    [number({}), '12abc', EntryValidationError.None],
    [number({ canBeEmpty: true, numbers: 3 }), '', EntryValidationError.None],
  ])('is judged by its entry: %o %s %s', (entry, typed, error) => {
    expect(validateText(entry, typed)).toBe(error);
  });

  it('is compared with the value of a buffer', async () => {
    const buffers = new QuestionPathBuffers();
    const limit = new BufferReference(1, BufferType.Int);
    await buffers.setIntAsync(limit, 100);
    vi.spyOn(QuestionPathModule, 'getBufferProvider').mockReturnValue(new BufferProviderImpl(buffers));
    const entry = number({ numericCompare: new NumericCompare(NumericCompareType.GreaterThan, limit) });
    expect(validateText(entry, '99')).toBe(EntryValidationError.None);
    expect(validateText(entry, '101')).toBe(EntryValidationError.InvalidFormat);
    expect(getHintText(entry, translateToEnglish)).toMatch(/ \(< 100\)$/);
  });

  it('is shown again in the form in which it was asked for', () => {
    expect([toFieldText(price, 12.5), toFieldText(price, '5.0'), toFieldText(count, 7)]).toEqual([
      '12.50',
      '5.00',
      '7',
    ]);
    expect([toFieldText(price, 1.234), toFieldText(number({}), 4.5)]).toEqual(['1.234', '4.5']);
    expect(toFieldText(count, '340123450000000018')).toBe('340123450000000018');
  });
});

describe('a text', () => {
  const plate = text({ mask: new Mask(0, '[A-Z]{2}[0-9]{4}') });
  const either = text({ mask: new Mask(0, 'AB|CD') });

  it.each([
    [plate, 'AB1234', false, EntryValidationError.None],
    [plate, 'xAB1234', false, EntryValidationError.InvalidFormat],
    [plate, 'AB12345', false, EntryValidationError.InvalidFormat],
    [plate, '', false, EntryValidationError.MustNotBeEmpty],
    [plate, '', true, EntryValidationError.MustNotBeEmpty],
    [either, 'CD', false, EntryValidationError.None],
    [either, 'ABx', false, EntryValidationError.InvalidFormat],
    [text({ mask: new Mask(0, '(') }), '(', false, EntryValidationError.InvalidFormat],
    [text({}), '', true, EntryValidationError.None],
    [text({}), ' \n ', false, EntryValidationError.MustNotBeEmpty],
    [text({ isMod97: true }), '12345673', false, EntryValidationError.NotAMod97Value],
    [text({ isMod97: true, canBeEmpty: true }), '', false, EntryValidationError.None],
  ])('must match its mask as a whole: %o %s %s %s', (entry, typed, mandatory, error) => {
    expect(validateText(entry, typed, mandatory)).toBe(error);
  });
});

it.each([
  ['12345672', true],
  ['12345673', false],
  ['505', true],
  ['0505', true],
  ['05', false],
  ['abc', false],
  // 1234567890123456789 leaves 3.
  ['123456789012345678903', 1234567890123456789n % 97n === 3n],
])('tells whether %s carries the right check digits', (typed, isValid) => {
  expect(Modulo97Helper.isValid(typed)).toBe(isValid);
});

it.each([
  [number({ numbers: 7 }), 'A whole number with up to 7 digits, above 0.'],
  [number({ numbers: 1, canBeZero: true }), 'A whole number with up to 1 digit, 0 or more.'],
  [
    number({ numbers: 4, decimals: 2, canBeNegative: true }),
    'A number with up to 4 digits and exactly 2 decimals, such as 1.50, but not 0.',
  ],
  [number({ canBeNegative: true, canBeZero: true }), 'A number, also below 0.'],
  [text({ mask: new Mask(0, undefined, 'Scan a page') }), 'Scan a page'],
])('tells what is wanted: %o', (entry, hint) => {
  expect(getHintText(entry, translateToEnglish)).toBe(hint);
});

it('gives other languages the format as signs', () => {
  const t = vi.fn(translateToEnglish);
  getHintText(number({ numbers: 5, decimals: 2, canBeNegative: true }), t);
  expect(t.mock.calls[0]?.[2]).toEqual({ format: '(-/+)#####.##', zeroValue: '0.00' });
});

it.each([
  [number({}), '42', new IntNumericData(42, false)],
  [number({}), '4.5', new DoubleNumericData(4.5, false)],
  [number({ numbers: 18 }), '340123450000000018', new IntNumericData('340123450000000018', false)],
  [number({}), '', new EmptyData(false)],
  [number({ keyboard: KeyboardType.AlphaNumeric }), '042', new StringData('042', false)],
  [text({}), '42', new StringData('42', false)],
])('answers %o with "%s" as %o', (entry, typed, answer) => {
  expect(createTypedAnswer(entry, typed)).toEqual(answer);
});

it('shortens the titles of pallet amounts', () => {
  expect(['amount loaded', 'amount', undefined].map(getPalletHelperText)).toEqual([
    'Loaded',
    'amount',
    undefined,
  ]);
});
