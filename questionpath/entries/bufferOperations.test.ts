/*
 * Tests the entries that carry out an operation on the buffers themselves. Each test starts from
 * freshly populated buffers, configures one entry, runs it and checks the outcome. Most cases
 * write to index 9, which is not populated, and the message test checks the returned text instead.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { BufferReference } from '../buffers/BufferReference';
import { QuestionPathBuffers } from '../buffers/QuestionPathBuffers';
import { BufferType, NumericOperationType } from '../enumerations/instructionSetFormat';
import { MessagePart } from '../values/entryValues';
import { AddStringEntry } from './AddStringEntry';
import { ConvertEntry } from './ConvertEntry';
import { CopyStringEntry } from './CopyStringEntry';
import { CopyStringVarEntry } from './CopyStringVarEntry';
import { NumericOperationEntry } from './NumericOperationEntry';
import { SendTextMessageEntry } from './SendTextMessageEntry';
import { SetNumberEntry } from './SetNumberEntry';
import { SetStringEntry } from './SetStringEntry';
import { StringLengthEntry } from './StringLengthEntry';

const int = (index: number) => new BufferReference(index, BufferType.Int);
const double = (index: number) => new BufferReference(index, BufferType.Double);
const string = (index: number) => new BufferReference(index, BufferType.String);
/**
 * Knows one text, id 8; other ids resolve to undefined, as for a text that is not found.
 */
const textProvider = { getTextByIdAsync: async (id: number) => (id === 8 ? 'Trailer' : undefined) };

describe('buffer operations of a question path', () => {
  let buffers: QuestionPathBuffers;
  // Reads the variable at call time. The object is created before `beforeEach` has run, so storing
  // the buffers directly would keep undefined.
  const bufferProvider = { getBuffers: () => buffers };

  beforeEach(() => {
    buffers = new QuestionPathBuffers();
    // The maps fill the int, double and string buffers in that order. Int 3 holds 2^53 - 1, the
    // largest safe integer, and index 7 stays empty for the cases with a missing operand.
    buffers.populate(
      new Map([
        [1, 2],
        [2, 3],
        [3, 9007199254740991],
      ]),
      new Map([
        [1, 0.1],
        [2, 0.2],
      ]),
      new Map([
        [1, 'AB-123'],
        [2, '12.7'],
      ]),
    );
  });

  // Start indexes count from zero: in "AB-123", start 3 and length 2 give "12". A length past the
  // end is cut off (start 5, length 9 gives "3"), and a start past the end gives an empty text.
  // `CopyStringVarEntry` takes its numbers from int buffers 1 and 2, so start 2 and length 3 give
  // "-12".
  it.each([
    {
      entry: Object.assign(new AddStringEntry(1), { source1BufferIndex: 1, source2BufferIndex: 2 }),
      text: 'AB-12312.7',
    },
    {
      entry: Object.assign(new CopyStringEntry(1), { sourceBufferIndex: 1, startIndex: 3, length: 2 }),
      text: '12',
    },
    { entry: Object.assign(new CopyStringEntry(1), { sourceBufferIndex: 1, startIndex: 3 }), text: '123' },
    {
      entry: Object.assign(new CopyStringEntry(1), { sourceBufferIndex: 1, startIndex: 5, length: 9 }),
      text: '3',
    },
    {
      entry: Object.assign(new CopyStringEntry(1), { sourceBufferIndex: 1, startIndex: 9, length: 2 }),
      text: '',
    },
    {
      entry: Object.assign(new CopyStringVarEntry(1), {
        sourceBufferIndex: 1,
        startIndexBufferIndex: 1,
        lengthBufferIndex: 2,
      }),
      text: '-12',
    },
    { entry: Object.assign(new SetStringEntry(1), { stringTextId: 8 }), text: 'Trailer' },
    {
      entry: Object.assign(new SetStringEntry(1), { stringTextId: 8, startIndex: 1, length: 4 }),
      text: 'rail',
    },
    { entry: Object.assign(new SetStringEntry(1), { stringTextId: 0 }), text: '' },
  ])('writes "$text" into the destination buffer of $entry.constructor.name', async ({ entry, text }) => {
    entry.destinationBufferIndex = 9;
    await entry.performOperationAsync(bufferProvider, textProvider);

    expect(buffers.getStringByIndex(9)).toBe(text);
  });

  // Converting "12.7" drops the fraction and gives 12, not the rounded 13. A text that is no
  // number gives undefined.
  it.each([
    {
      entry: Object.assign(new ConvertEntry(1), { sourceBuffer: string(2) }),
      destination: int(9),
      value: 12,
    },
    {
      entry: Object.assign(new ConvertEntry(1), { sourceBuffer: string(1) }),
      destination: int(9),
      value: undefined,
    },
    { entry: Object.assign(new SetNumberEntry(1), { value: 1.5 }), destination: double(9), value: 1.5 },
    {
      entry: Object.assign(new StringLengthEntry(1), { sourceBufferIndex: 1 }),
      destination: int(9),
      value: 6,
    },
  ])(
    'writes $value into the destination buffer of $entry.constructor.name',
    async ({ entry, destination, value }) => {
      // The old value 1 matters for the failed conversion: expecting undefined then shows that the
      // destination was cleared and not just left alone.
      buffers.intBuffers.set(9, 1);
      entry.destinationBuffer = destination;
      await entry.performOperationAsync(bufferProvider);

      expect(buffers.getInt(destination)).toBe(value);
    },
  );

  // In binary floating point 0.1 + 0.2 is 0.30000000000000004, yet exactly 0.3 is expected. Int 7
  // is empty: adding it leaves the first operand unchanged, while dividing by it gives undefined.
  it.each([
    { type: NumericOperationType.Add, first: double(1), second: double(2), result: 0.3 },
    { type: NumericOperationType.Add, first: int(3), second: int(7), result: 9007199254740991 },
    { type: NumericOperationType.Subtract, first: int(1), second: int(2), result: -1 },
    { type: NumericOperationType.Multiply, first: int(1), second: int(2), result: 6 },
    { type: NumericOperationType.Divide, first: int(2), second: int(1), result: 1.5 },
    { type: NumericOperationType.Divide, first: int(2), second: int(7), result: undefined },
  ])('calculates $result with operation $type', async ({ type, first, second, result }) => {
    const entry = new NumericOperationEntry(1);
    entry.operationType = type;
    entry.firstOperandBuffer = first;
    entry.secondOperandBuffer = second;
    // A double destination lets 3 / 2 keep its fraction as 1.5.
    entry.destinationBuffer = double(9);
    await entry.performOperationAsync(bufferProvider);

    expect(buffers.getInt(double(9))).toBe(result);
  });

  // The parts are listed as 2, 1, 3 to show that their order number decides. Part 1 has both a
  // text id and a buffer, and the text "Trailer" wins over "12.7". Its last argument adds the line
  // break, and the empty int buffer of part 3 adds nothing.
  it('composes a text message in the order of its parts', async () => {
    const entry = new SendTextMessageEntry(1);
    entry.messageParts = [
      new MessagePart(2, 0, string(1), false),
      new MessagePart(1, 8, string(2), true),
      new MessagePart(3, 0, int(7), false),
    ];

    expect(await entry.generateTextMessageAsync(textProvider, bufferProvider)).toBe('Trailer\nAB-123');
  });
});
