/*
 * Runs the provider against real buffers and a small table of texts, and checks which answer each
 * kind of entry gets. An expected undefined means that no automatic answer was found, so the
 * driver is asked. The tables cover plain entries, the pick among the options of a choice and the
 * skipping of a variable choice; the last two tests cover jumps, where one provider is asked
 * twice. Expected values follow from the buffer contents set up in beforeEach, so a change there
 * shifts results in several tables.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { BufferReference } from '../buffers/BufferReference';
import { QuestionPathBuffers } from '../buffers/QuestionPathBuffers';
import type { BufferProvider, TextProvider } from '../collaborators';
import { AlphaNumericEntry } from '../entries/AlphaNumericEntry';
import { Choice } from '../entries/Choice';
import { CompareAndJumpEntry } from '../entries/CompareAndJumpEntry';
import { CopyPlanningToBufferEntry } from '../entries/CopyPlanningToBufferEntry';
import { DecrementAndJumpEntry } from '../entries/DecrementAndJumpEntry';
import { InfoMessageEntry } from '../entries/InfoMessageEntry';
import { NumericEntry } from '../entries/NumericEntry';
import { PictureEntry } from '../entries/PictureEntry';
import { ScanStateEntry } from '../entries/ScanStateEntry';
import { SendTextMessageEntry } from '../entries/SendTextMessageEntry';
import { SetNextQuestionPathEntry } from '../entries/SetNextQuestionPathEntry';
import { TrailerConnectEntry } from '../entries/TrailerConnectEntry';
import { VariableChoice } from '../entries/VariableChoice';
import { CancelCurrentQuestionPath } from '../entrydata/CancelCurrentQuestionPath';
import { EmptyData } from '../entrydata/EmptyData';
import { HiddenStringData } from '../entrydata/HiddenStringData';
import { JumpData } from '../entrydata/JumpData';
import { SelectedChoice } from '../entrydata/SelectedChoice';
import { StringData } from '../entrydata/StringData';
import { BufferType, NumericCompareType } from '../enumerations/instructionSetFormat';
import { ChoiceDetail, VariableChoiceDetail } from '../values/choiceDetails';
import { MessagePart } from '../values/entryValues';
import { AutomaticAnswerProviderImpl } from './AutomaticAnswerProviderImpl';

// The class is abstract. The tests cover the part that the app's subclass inherits.
const Provider = AutomaticAnswerProviderImpl as unknown as new (
  bufferProvider: BufferProvider,
  textProvider: TextProvider,
) => AutomaticAnswerProviderImpl;

/**
 * The index counts within one type: int(1) holds 2 in these tests, while string(1) holds 'Half'.
 */
const int = (index: number) => new BufferReference(index, BufferType.Int);
const string = (index: number) => new BufferReference(index, BufferType.String);
/**
 * Ids 12 and 13 share a text on purpose, so that one buffer value can match two options.
 */
const texts: Record<number, string> = { 11: 'Full', 12: 'Half', 13: 'Half' };

describe('AutomaticAnswerProviderImpl', () => {
  let buffers: QuestionPathBuffers;
  let provider: AutomaticAnswerProviderImpl;

  // The buffers are built anew for each test because counting down changes them, and a later test
  // would start from the lowered number.
  beforeEach(() => {
    buffers = new QuestionPathBuffers();
    // The first map fills the int buffers and the third the string buffers. Index 9 is left out of
    // both and serves as the unset buffer, while string 4 holds only blanks.
    buffers.populate(
      new Map([
        [1, 2],
        [2, -1],
        [3, 7],
      ]),
      new Map(),
      new Map([
        [1, 'Half'],
        [2, 'half'],
        [3, 'Full'],
        [4, '  '],
        [5, 'T-7'],
      ]),
    );
    // The buffers are handed over through a function, as the provider asks for them during a
    // visit. An id that is not in the table gives undefined as its text.
    provider = new Provider({ getBuffers: () => buffers }, { getTextByIdAsync: async (id) => texts[id] });
  });

  // The last three rows belong together: a display buffer alone gives no answer, autoSelect with
  // an unset buffer gives an empty text, and autoSelect with int buffer 3 gives the text '7'
  // rather than a number.
  it.each([
    { entry: undefined, answer: undefined },
    { entry: new InfoMessageEntry(1), answer: undefined },
    { entry: new PictureEntry(1), answer: undefined },
    { entry: new ScanStateEntry(1), answer: new EmptyData(true) },
    { entry: new CopyPlanningToBufferEntry(1), answer: new HiddenStringData('', true) },
    { entry: new SetNextQuestionPathEntry(1), answer: new EmptyData(true) },
    {
      entry: Object.assign(new SetNextQuestionPathEntry(1), { cancelCurrentQuestionPath: true }),
      answer: new CancelCurrentQuestionPath(true),
    },
    {
      entry: Object.assign(new TrailerConnectEntry(1), { sourceBuffer: string(5) }),
      answer: new HiddenStringData('T-7', true),
    },
    {
      entry: Object.assign(new SendTextMessageEntry(1), {
        messageParts: [new MessagePart(1, 11, undefined, false)],
      }),
      answer: new HiddenStringData('Full', true),
    },
    { entry: Object.assign(new AlphaNumericEntry(1), { displayFromStorage: string(1) }), answer: undefined },
    {
      entry: Object.assign(new AlphaNumericEntry(1), { autoSelect: true, displayFromStorage: string(9) }),
      answer: new StringData('', true),
    },
    {
      entry: Object.assign(new NumericEntry(1), { autoSelect: true, displayFromStorage: int(3) }),
      answer: new StringData('7', true),
    },
  ])('answers $entry.constructor.name with $answer', async ({ entry, answer }) => {
    // The strict comparison also checks the class, so a StringData does not pass for a
    // HiddenStringData with the same content.
    expect(await provider.getAutomaticAnswerAsync(entry)).toStrictEqual(answer);
  });

  // The options have the indexes 0, 1 and 2 with the texts Full, Half and Half. Int buffer 1 holds
  // 2 and picks index 2; string buffer 1 holds 'Half', which fits 1 and 2, and the later one wins.
  // The unset buffer must not be read as 0, or it would pick the first option.
  it.each([
    { display: 'the index of an option', displayFromStorage: int(1), index: 2 },
    { display: 'an index that no option has', displayFromStorage: int(3), index: undefined },
    { display: 'a negative number', displayFromStorage: int(2), index: undefined },
    { display: 'nothing', displayFromStorage: int(9), index: undefined },
    { display: 'the text of one option', displayFromStorage: string(3), index: 0 },
    { display: 'the text of two options', displayFromStorage: string(1), index: 2 },
    { display: 'a text in other letter case', displayFromStorage: string(2), index: undefined },
  ])('picks option $index when the display buffer holds $display', async ({ displayFromStorage, index }) => {
    const entry = Object.assign(new Choice(1, false), { autoSelect: true, displayFromStorage });
    // Subtracting 11 turns the text ids 11 to 13 into the indexes 0 to 2, so index and text id
    // stay different numbers.
    for (const textId of [11, 12, 13]) {
      entry.addChoiceDetail(Object.assign(new ChoiceDetail(entry, textId - 11, false), { textId }));
    }

    expect(await provider.getAutomaticAnswerAsync(entry)).toEqual(
      index === undefined ? undefined : new SelectedChoice(index, true),
    );
  });

  // One option that can be shown is enough to keep the choice: a filled buffer, no buffer at all,
  // or showIfBufferEmpty. A choice without options counts as having nothing to show.
  it.each([
    {
      options: [{ displayFromStorageString: string(4) }, { displayFromStorageString: string(9) }],
      isSkipped: true,
    },
    {
      options: [{ displayFromStorageString: string(4) }, { displayFromStorageString: string(5) }],
      isSkipped: false,
    },
    { options: [{ displayFromStorageString: string(4) }, { textId: 11 }], isSkipped: false },
    { options: [{ displayFromStorageString: string(4), showIfBufferEmpty: true }], isSkipped: false },
    { options: [], isSkipped: true },
  ])(
    'skips a variable choice only when it has nothing to show: $isSkipped',
    async ({ options, isSkipped }) => {
      const entry = new VariableChoice(1, false);
      for (const [index, option] of options.entries()) {
        entry.addChoiceDetail(Object.assign(new VariableChoiceDetail(entry, index, false), option));
      }

      // Undefined here means that the choice stays with the driver.
      expect(await provider.getAutomaticAnswerAsync(entry)).toEqual(
        isSkipped ? new EmptyData(true) : undefined,
      );
    },
  );

  // Int buffer 1 holds 2, so 2 > 1 jumps. Once buffer 3 with its 7 is named, 2 > 7 does not,
  // although compareValue is still '1': the buffer takes precedence.
  it('jumps on a comparison with a value, or with a buffer when one is named', async () => {
    const entry = Object.assign(new CompareAndJumpEntry(1), {
      sourceBuffer: int(1),
      compareType: NumericCompareType.GreaterThan,
      compareValue: '1',
    });
    expect(await provider.getAutomaticAnswerAsync(entry)).toEqual(new JumpData(true));

    entry.compareBuffer = int(3);
    expect(await provider.getAutomaticAnswerAsync(entry)).toEqual(new JumpData(false));
  });

  // The buffer starts at 2. The first request jumps and the second does not, which shows that
  // asking for this answer changes the buffer.
  it('counts down each time that the answer is computed', async () => {
    const entry = Object.assign(new DecrementAndJumpEntry(1), { sourceBuffer: int(1) });

    expect(await provider.getAutomaticAnswerAsync(entry)).toEqual(new JumpData(true));
    expect(await provider.getAutomaticAnswerAsync(entry)).toEqual(new JumpData(false));
  });
});
