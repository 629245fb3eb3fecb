/*
 * Checks the buffers through their public methods, with an observer that records each
 * notification. The tests follow a value on its way in, where it is converted to the kind of the
 * buffer, and on its way out as a text, a number or one side of a comparison. Long codes, saved
 * texts, buffers without a value and references that are undefined get cases of their own.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { BufferType, NumericCompareType } from '../enumerations/instructionSetFormat';
import { BufferReference } from './BufferReference';
import type { BufferNotification } from './bufferNotifications';
import {
  BufferValueRemoved,
  DoubleBufferUpdated,
  IntBufferUpdated,
  StringBufferUpdated,
} from './bufferNotifications';
import { QuestionPathBuffers } from './QuestionPathBuffers';

/**
 * All three references share number 1, so a value that landed in the wrong kind of buffer would
 * overwrite another one.
 */
const int = new BufferReference(1, BufferType.Int);
const double = new BufferReference(1, BufferType.Double);
const string = new BufferReference(1, BufferType.String);

describe('QuestionPathBuffers', () => {
  let buffers: QuestionPathBuffers;
  let notifications: BufferNotification[];

  // Fresh buffers and an empty list for each test, since both are filled as a test runs.
  beforeEach(() => {
    buffers = new QuestionPathBuffers();
    notifications = [];
    buffers.registerObserver({
      receiveNotificationAsync: async (notification) => {
        notifications.push(notification);
      },
    });
  });

  it('keeps three kinds of buffers apart and tells its observer of every change', async () => {
    await buffers.setIntAsync(int, 7);
    await buffers.setDoubleAsync(double, 2.5);
    await buffers.setStringAsync(string, 'DAF 12');

    expect([int, double, string].map((reference) => buffers.getString(reference))).toEqual([
      '7',
      '2.5',
      'DAF 12',
    ]);
    // The double keeps its decimals here although the method is called `getInt`, and a text that
    // is no number gives undefined.
    expect([int, double, string].map((reference) => buffers.getInt(reference))).toEqual([7, 2.5, undefined]);

    await buffers.removeAsync(string);

    expect(buffers.getString(string)).toBeUndefined();
    // `toEqual` does not look at the class of an object, so it is `notificationType` that tells an
    // int update from a double update here.
    expect(notifications).toEqual([
      new IntBufferUpdated(1, 7),
      new DoubleBufferUpdated(1, 2.5),
      new StringBufferUpdated(1, 'DAF 12'),
      new BufferValueRemoved(BufferType.String, 1),
    ]);
  });

  it('converts a value to the kind of the buffer that it is written to', async () => {
    await buffers.setIntAsync(double, 3);
    // The text is read as 12.9 and then cut, not rounded, to 12 because the target is an int
    // buffer.
    await buffers.setStringAsync(int, '12.9');

    expect(buffers.getInt(double)).toBe(3);
    expect(buffers.getInt(int)).toBe(12);

    await buffers.setStringAsync(int, 'twelve');

    expect(buffers.getInt(int)).toBeUndefined();
    // A text that is no number removes the earlier 12, so the observer hears of a removal and not
    // of an update.
    expect(notifications.at(-1)).toEqual(new BufferValueRemoved(BufferType.Int, 1));
  });

  it('keeps every digit of a long number, in whichever buffer it stands', async () => {
    // A `number` would hold this code as 340123450000000000, so it has to travel as text through
    // all three buffers.
    const code = '340123450000000018';
    await buffers.setIntAsync(int, code);
    await buffers.copyAsync(int, double);
    await buffers.copyAsync(double, string);
    // The kind of the notification follows the destination of the copy, while the digits stay the
    // same.
    expect(notifications).toEqual([
      new IntBufferUpdated(1, code),
      new DoubleBufferUpdated(1, code),
      new StringBufferUpdated(1, code),
    ]);

    buffers.populate(new Map([[1, code]]), new Map([[1, `${code}.0`]]), new Map());
    expect([int, double].map((reference) => buffers.getString(reference))).toEqual([code, code]);
    // As numbers both codes round to 340123450000000000; only the comparison of their digits tells
    // 18 from 25 at the end.
    expect(buffers.compare(int, NumericCompareType.EqualTo, '340123450000000025')).toBe(false);
    // The leading zeros and the decimals go, and the long whole part must survive the cut without
    // passing through a `number`.
    await buffers.setStringAsync(int, `00${code}.75`);
    expect(buffers.getString(int)).toBe(code);
  });

  it('takes saved numbers back that were kept as texts', () => {
    const doubles = new Map([
      [1, '5.0'],
      [2, '1e-7'],
    ]);
    // The int arrives as a number and the doubles as texts; the string "007" must keep its zeros.
    buffers.populate(new Map([[1, 4]]), doubles, new Map([[1, '007']]));

    expect(buffers.getInt(double)).toBe(5);
    expect(buffers.getString(double)).toBe('5');
    expect(buffers.getInt(new BufferReference(2, BufferType.Double))).toBe(1e-7);
    expect(buffers.getStringByIndex(1)).toBe('007');
    // Filling the buffers from saved values is no change, so observers hear nothing of it.
    expect(notifications).toEqual([]);
  });

  // As texts "9" would come after "10", so the first rows hold only if both sides are compared as
  // numbers. Texts are compared with their case, and without a compare type even equal values give
  // false.
  it.each([
    { value: '9', compareType: NumericCompareType.LessThan, other: '10', holds: true },
    { value: '9', compareType: NumericCompareType.GreaterThan, other: 10, holds: false },
    { value: '10', compareType: NumericCompareType.GreaterThanOrEqualTo, other: '10.0', holds: true },
    { value: '10', compareType: NumericCompareType.LessThanOrEqualTo, other: '9', holds: false },
    {
      value: '340123450000000018',
      compareType: NumericCompareType.EqualTo,
      other: '340123450000000025',
      holds: false,
    },
    {
      value: '00340123450000000018',
      compareType: NumericCompareType.EqualTo,
      other: '340123450000000018',
      holds: true,
    },
    { value: 'full', compareType: NumericCompareType.EqualTo, other: 'Full', holds: false },
    { value: 'full', compareType: NumericCompareType.NotEqualTo, other: '', holds: true },
    { value: '10', compareType: undefined, other: '10', holds: false },
  ])(
    'finds "$value" in relation $compareType to "$other": $holds',
    async ({ value, compareType, other, holds }) => {
      // A string buffer keeps the text as given, so the leading zeros of the long code are still
      // there when `compare` reads it.
      await buffers.setStringAsync(string, value);

      expect(buffers.compare(string, compareType, other)).toBe(holds);
    },
  );

  it('compares a buffer that was never set as 0 or as the empty text', async () => {
    await buffers.setDoubleAsync(double, 0.5);

    // The int buffer has no value and counts as 0, and 0 is less than 0.5.
    expect(buffers.compareBufferValues(int, NumericCompareType.LessThan, double)).toBe(true);
    expect(buffers.compare(string, NumericCompareType.EqualTo, '')).toBe(true);
    // Without a reference there is nothing to compare, so the answer is false even against the
    // empty text.
    expect(buffers.compare(undefined, NumericCompareType.EqualTo, '')).toBe(false);
  });

  it('counts down and is true while something is left', async () => {
    await buffers.setIntAsync(int, 2);

    // The elements are evaluated in order: 2 becomes 1, which is above 0, then 1 becomes 0, which
    // is not, and the last read sees that 0.
    expect([await buffers.decrement(int), await buffers.decrement(int), buffers.getInt(int)]).toEqual([
      true,
      false,
      0,
    ]);
    // A buffer without a value starts from 0, so the first countdown stores -1.
    expect(await buffers.decrement(double)).toBe(false);
    expect(buffers.getInt(double)).toBe(-1);
  });
});
