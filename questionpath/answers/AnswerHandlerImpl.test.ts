/*
 * Runs the shared answer handler against real buffers and a list that collects the queued
 * operations. Each case hands over an entry with its data, then looks either at the buffer that
 * the entry names or at the list. The buffers start with known values, so an answer that must
 * change nothing can be told from one that writes.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { BufferReference } from '../buffers/BufferReference';
import { QuestionPathBuffers } from '../buffers/QuestionPathBuffers';
import type { BufferProvider, TextProvider } from '../collaborators';
import { DelayedTextMessage } from '../completeoperations/DelayedTextMessage';
import { NextQuestionPath } from '../completeoperations/NextQuestionPath';
import type { OnQuestionPathCompleteOperation } from '../completeoperations/OnQuestionPathCompleteOperation';
import { SendDocumentsOperation } from '../completeoperations/SendDocumentsOperation';
import { SetNextViewOperation } from '../completeoperations/SetNextViewOperation';
import { AlphaNumericEntry } from '../entries/AlphaNumericEntry';
import { Choice } from '../entries/Choice';
import { DocumentEntry } from '../entries/DocumentEntry';
import { NumericEntry } from '../entries/NumericEntry';
import { ScanNfcEntry } from '../entries/ScanNfcEntry';
import { SendTextMessageEntry } from '../entries/SendTextMessageEntry';
import { SetNextQuestionPathEntry } from '../entries/SetNextQuestionPathEntry';
import { SetNextViewEntry } from '../entries/SetNextViewEntry';
import { SetNumberEntry } from '../entries/SetNumberEntry';
import { SetPictureEditEntry } from '../entries/SetPictureEditEntry';
import { SetStringEntry } from '../entries/SetStringEntry';
import { TrailerSelectEntry } from '../entries/TrailerSelectEntry';
import { VariableChoice } from '../entries/VariableChoice';
import { DocumentData } from '../entrydata/DocumentData';
import { DoubleNumericData } from '../entrydata/DoubleNumericData';
import { EmptyData } from '../entrydata/EmptyData';
import { HiddenStringData } from '../entrydata/HiddenStringData';
import { IntNumericData } from '../entrydata/IntNumericData';
import { NfcScanData } from '../entrydata/NfcScanData';
import { PictureEditData } from '../entrydata/PictureEditData';
import { SelectedChoice } from '../entrydata/SelectedChoice';
import { StringData } from '../entrydata/StringData';
import { TrailerSelection } from '../entrydata/TrailerSelection';
import { ActionType } from '../enumerations/ActionType';
import { TextMessageSendType } from '../enumerations/entryOptions';
import { BufferType } from '../enumerations/instructionSetFormat';
import { ModuleViewType } from '../enumerations/ModuleViewType';
import { ChoiceDetail, VariableChoiceDetail } from '../values/choiceDetails';
import { NextQuestionPathAction } from '../values/entryValues';
import { AnswerHandlerImpl } from './AnswerHandlerImpl';

// The class is abstract. The tests cover the part that the app's subclass inherits.
const Handler = AnswerHandlerImpl as unknown as new (
  bufferProvider: BufferProvider,
  textProvider: TextProvider,
) => AnswerHandlerImpl;

/**
 * The three references share index 1 and differ only in type, so a value that lands in a buffer of
 * the wrong type shows up as an unchanged expected one.
 */
const int = new BufferReference(1, BufferType.Int);
const double = new BufferReference(1, BufferType.Double);
const string = new BufferReference(1, BufferType.String);
const stringAt = (index: number) => new BufferReference(index, BufferType.String);
/**
 * Text 10 is "Empty" and 11 is "Full". An id outside this record gives undefined.
 */
const texts: Record<number, string> = { 10: 'Empty', 11: 'Full' };

describe('AnswerHandlerImpl', () => {
  let buffers: QuestionPathBuffers;
  let queued: (OnQuestionPathCompleteOperation | undefined)[];
  let handler: AnswerHandlerImpl;

  // Buffers, list and handler are made anew for each test, because the handler keeps its last
  // answer and the buffers keep what was written.
  beforeEach(() => {
    buffers = new QuestionPathBuffers();
    // Number buffers start at 99 and string buffer 1 at "before", which are the values expected
    // after an answer that is ignored. String buffer 5 has spaces around its text and buffer 6
    // holds only spaces, for the options that show a buffer.
    buffers.populate(
      new Map([[1, 99]]),
      new Map([[1, 99]]),
      new Map([
        [1, 'before'],
        [5, ' Pallets '],
        [6, '  '],
      ]),
    );
    queued = [];
    handler = new Handler({ getBuffers: () => buffers }, { getTextByIdAsync: async (id) => texts[id] });
    // Without this callback the handler would drop the operations and the list would stay empty.
    handler.attach({ addOnQuestionPathCompleteOperation: (operation) => queued.push(operation) });
  });

  const alphaNumeric = Object.assign(new AlphaNumericEntry(1), { storage: string });
  const numeric = (storage: BufferReference) => Object.assign(new NumericEntry(1), { storage });
  const trailer = Object.assign(new TrailerSelectEntry(1), { destinationBuffer: string });

  // An empty answer acts differently by entry: it leaves a text buffer at "before" but removes the
  // number from a number buffer. A string given to a numeric entry is the wrong kind, so 99 stays
  // even though "12" reads as a number. The last two entries bring their own value, so their empty
  // data does not matter.
  it.each([
    { entry: alphaNumeric, data: new StringData('AB-1', false), buffer: string, value: 'AB-1' },
    { entry: alphaNumeric, data: new EmptyData(false), buffer: string, value: 'before' },
    { entry: numeric(int), data: new IntNumericData(12, false), buffer: int, value: '12' },
    { entry: numeric(double), data: new DoubleNumericData(12.5, false), buffer: double, value: '12.5' },
    { entry: numeric(int), data: new EmptyData(false), buffer: int, value: undefined },
    { entry: numeric(int), data: new StringData('12', true), buffer: int, value: '99' },
    { entry: trailer, data: new TrailerSelection('T-7', true, false), buffer: string, value: 'T-7' },
    {
      entry: Object.assign(new SetNumberEntry(1), { value: 3, destinationBuffer: int }),
      data: new EmptyData(true),
      buffer: int,
      value: '3',
    },
    {
      entry: Object.assign(new SetStringEntry(1), { stringTextId: 11, destinationBufferIndex: 1 }),
      data: new EmptyData(true),
      buffer: string,
      value: 'Full',
    },
  ])(
    'after $data for $entry.constructor.name its buffer holds $value',
    async ({ entry, data, buffer, value }) => {
      await handler.handleAsync(entry, data, 0);

      // `getString` reads number buffers too, which lets one table compare all types as text.
      expect(buffers.getString(buffer)).toBe(value);
    },
  );

  // A plain choice with two options: index 0 has text 10, index 1 has text 11.
  const choice = new Choice(1, false);
  choice.addChoiceDetails(
    ...[10, 11].map((textId, index) => Object.assign(new ChoiceDetail(choice, index, false), { textId })),
  );
  // Four options with the same text 11 that differ in the buffer they show: none, a filled one,
  // one with only spaces, and buffer 7, which was never filled.
  const variableChoice = new VariableChoice(1, false);
  variableChoice.addChoiceDetails(
    ...[undefined, stringAt(5), stringAt(6), stringAt(7)].map((displayFromStorageString, index) =>
      Object.assign(new VariableChoiceDetail(variableChoice, index, false), {
        textId: 11,
        displayFromStorageString,
      }),
    ),
  );

  // Option 9 does not exist, so both buffers keep their first values. Option 2 shows the blank
  // buffer 6: its spaces count as content for the number, which becomes 6, but not for the text,
  // which falls back to "Full". Option 3 shows the unfilled buffer 7, so its own index 3 is kept.
  it.each([
    { entry: choice, picked: 1, number: '1', text: 'Full' },
    { entry: choice, picked: 9, number: '99', text: 'before' },
    { entry: variableChoice, picked: 0, number: '0', text: 'Full' },
    { entry: variableChoice, picked: 1, number: '5', text: ' Pallets ' },
    { entry: variableChoice, picked: 2, number: '6', text: 'Full' },
    { entry: variableChoice, picked: 3, number: '3', text: 'Full' },
  ])('keeps option $picked of a choice as $number or as "$text"', async ({ entry, picked, number, text }) => {
    // The same pick is stored twice, first into the number buffer and then into the string buffer,
    // because the type of `storage` decides what is kept.
    for (const [storage, value] of [[int, number] as const, [string, text] as const]) {
      entry.storage = storage;
      await handler.handleAsync(entry, new SelectedChoice(picked, false), 0);

      expect(buffers.getString(storage)).toBe(value);
    }
  });

  it('keeps of an NFC scan what the entry has a buffer for', async () => {
    const entry = Object.assign(new ScanNfcEntry(1), { storeScans: string });
    await handler.handleAsync(entry, new NfcScanData('tag1;tag2', 2, false), 0);
    // The entry names no buffer for the count yet, so the number buffer must still hold 99.
    expect([buffers.getString(string), buffers.getInt(int)]).toEqual(['tag1;tag2', 99]);

    entry.storeScanCount = int;
    await handler.handleAsync(entry, new NfcScanData('tag1;tag2', 2, false), 0);
    expect(buffers.getInt(int)).toBe(2);
  });

  const message = (sendType: TextMessageSendType) => Object.assign(new SendTextMessageEntry(1), { sendType });
  const next = (actionId: number, actionType: number) =>
    Object.assign(new SetNextQuestionPathEntry(1), {
      nextAction: new NextQuestionPathAction(actionId, actionType),
    });

  // The position in the list serves as feedback id, so the gaps in the expected ids show which
  // answers queue nothing: 1 has empty data and 4 is a message to be sent at once. Answer 6 has
  // action id 0 but a type, which is enough to be queued.
  it('queues the work of the answers in their order, each under its own feedback', async () => {
    const answers = [
      [new DocumentEntry(1), new DocumentData(2, 'torn', 'session1', 0, 'CMR')],
      [new DocumentEntry(1), new EmptyData(false)],
      [new SetPictureEditEntry(1), new PictureEditData('session2')],
      [message(TextMessageSendType.UponFinishingQuestionPath), new HiddenStringData('Arrived', true)],
      [message(TextMessageSendType.Immediately), new HiddenStringData('Now', true)],
      [next(40, ActionType.Activity), new EmptyData(true)],
      [next(0, ActionType.Activity), new EmptyData(true)],
      [
        Object.assign(new SetNextViewEntry(1), { viewType: ModuleViewType.PlanningModule }),
        new EmptyData(true),
      ],
    ] as const;
    // Each call is awaited before the next, because the handler holds one answer at a time.
    for (const [feedbackId, [entry, data]] of answers.entries())
      await handler.handleAsync(entry, data, feedbackId);

    expect(queued).toEqual([
      new SendDocumentsOperation(0, 'session1', 'torn'),
      new SendDocumentsOperation(2, 'session2', ''),
      new DelayedTextMessage(3, 'Arrived'),
      new NextQuestionPath(5, 40),
      new NextQuestionPath(6, 0),
      new SetNextViewOperation(7, ModuleViewType.PlanningModule, []),
    ]);
  });

  // Only the first entry may reach the list. The second has id 0 and type 0, and on the third no
  // next action was set.
  it('keeps an earlier next action when a later entry names none', async () => {
    await handler.handleAsync(next(40, ActionType.Activity), new EmptyData(true), 0);
    await handler.handleAsync(next(0, 0), new EmptyData(true), 1);
    await handler.handleAsync(new SetNextQuestionPathEntry(1), new EmptyData(true), 2);

    expect(queued).toEqual([new NextQuestionPath(0, 40)]);
  });
});
