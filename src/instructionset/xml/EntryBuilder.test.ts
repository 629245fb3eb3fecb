/*
 * Builds entries from short pieces of XML and compares them with the expected properties. The
 * helper `build` creates an empty entry of the wanted kind, wraps the pieces in an element and
 * runs the shared builder on it. The table covers single properties, and the separate tests cover
 * numbered options and the warnings for unsupported kinds.
 */
import {
  BufferReference,
  BufferType,
  type Choice,
  ChoiceDetail,
  type Entry,
  EntryFactory,
  InstructionReference,
  InstructionType,
  Mask,
  ModuleViewData,
  NextQuestionPathAction,
  NumericCompareType,
  PlanningColumnIdType,
  SearchArgument,
  StcOther,
  type VariableChoice,
  VariableChoiceDetail,
} from 'questionpath';
import { describe, expect, it, vi } from 'vitest';
import { logger } from '@/core/logging/logger';
import { parseXml } from '@/core/xml/parseXml';
import { EntryBuilder } from './EntryBuilder';

/**
 * One builder can serve all tests, because `buildEntry` replaces its state at the start of each
 * call.
 */
const builder = new EntryBuilder();

/**
 * `kind` is the name of a member of `InstructionType`, and its value goes into the XML. The cast
 * is not checked, so the caller must name a class that fits the kind. Every entry has id 8, and
 * its `Instruction` element passes through the builder like any other child.
 */
function build<Kind extends Entry>(kind: keyof typeof InstructionType, properties: string): Kind {
  const type = InstructionType[kind];
  const entry = EntryFactory.createEntry(type, 8) as Kind;
  builder.buildEntry(entry, parseXml(`<E id="8"><Instruction>${type}</Instruction>${properties}</E>`));
  return entry;
}

describe('EntryBuilder', () => {
  // Each row holds a kind, its XML and the properties to compare. Tag names match in any case and
  // a later element wins, so text ids 3 and 4 give 4. Empty elements count too: `<Numbers/>` gives
  // 0, but an empty `<other/>` leaves an earlier one in place. A view property without a value is
  // dropped, so only key 2 remains of the two.
  it.each<[keyof typeof InstructionType, string, object]>([
    ['Convert', '<TEXTID>3</TEXTID><textid>4</textid>', { textId: 4 }],
    [
      'Convert',
      '<AlternativeTextIds><TextIdPlace>5</TextIdPlace><TextIdJob>6</TextIdJob><TextIdProduct>7</TextIdProduct></AlternativeTextIds>',
      { alternativeTextIdPlace: 5, alternativeTextIdJob: 6, alternativeTextIdProduct: 7 },
    ],
    ['SendTextMessage', '<TextID>3</TextID>', { messageParts: [] }],
    ['InfoMessage', '<TextID>3</TextID>', { titleParts: [], bodyParts: [] }],
    ['Numeric', '<CanBeNegative>true</CanBeNegative>', { canBeNegative: false }],
    ['Numeric', '<Numbers/><Decimals></Decimals><TextID/>', { numbers: 0, decimals: 0, textId: 0 }],
    ['LTC', '<ActionIDBased/>', { actionIdBased: 0 }],
    ['Numeric', '<Compare><CompareMethod>3</CompareMethod></Compare>', { numericCompare: undefined }],
    ['AlphaNumeric', '<Mask/>', { mask: new Mask(-1, undefined) }],
    ['SetNextQP', '<NextQpActionId/>', { nextAction: new NextQuestionPathAction(0, 2) }],
    [
      'SetNextView',
      `<ViewProperty><ViewPropertyKey>1</ViewPropertyKey></ViewProperty>
       <ViewProperty><ViewPropertyKey>2</ViewPropertyKey><ViewPropertyValue> a </ViewPropertyValue></ViewProperty>`,
      { viewData: [new ModuleViewData(2, ' a ')] },
    ],
    ['LTC', '<SearchArguments><Compare>1</Compare></SearchArguments>', { searchArguments: undefined }],
    [
      'LTC',
      '<SearchArguments><ColumnID>3</ColumnID></SearchArguments>',
      { searchArguments: [new SearchArgument(3, undefined, NumericCompareType.GreaterThanOrEqualTo)] },
    ],
    [
      'CopyPlanningToBuffer',
      '<UsedDelimiter>,</UsedDelimiter><ColumnID>3</ColumnID><SourceFromISCONFIG>false</SourceFromISCONFIG>',
      { columnIdType: 3, usedDelimiter: ',' },
    ],
    [
      'CopyPlanningToBuffer',
      '<ColumnID>3</ColumnID><SourceFromISCONFIG>true</SourceFromISCONFIG>',
      { columnIdType: PlanningColumnIdType.Config },
    ],
    ['STC', '<other/>', { onOther: undefined }],
    ['STC', '<Other><TextID>0</TextID></Other><other/>', { onOther: new StcOther(0, undefined, undefined) }],
  ])('builds a %s entry from %s', (kind, properties, expected) => {
    // `toMatchObject` compares only the listed properties, so a row can leave out the rest of the
    // entry.
    expect(build(kind, properties)).toMatchObject(expected);
  });

  it('numbers the options of each choice from 0', () => {
    // The first option has little more than a text, which shows the defaults. The second sets the
    // other properties. The same XML serves both kinds of choice below, though only `ChoiceVar`
    // uses `ShowIfBufferEmpty` and `Storage`.
    const options = `<Choice><TextID>3</TextID><ChoiceDetailId>30</ChoiceDetailId></Choice>
      <Choice>
        <ExitRecursiveLoop>false</ExitRecursiveLoop><ShowOnScreen>false</ShowOnScreen>
        <ISRef><Instruction>1</Instruction><ID>70</ID></ISRef>
        <AllowMultipleFeedbacks>true</AllowMultipleFeedbacks><ReportTypeInstruction>3</ReportTypeInstruction>
        <ShowOnPlanning><ShowOnJobLevel>true</ShowOnJobLevel></ShowOnPlanning>
        <ShowIfBufferEmpty>true</ShowIfBufferEmpty><Storage><Index>4</Index></Storage>
      </Choice>`;
    const choice = build<Choice>('Choice', options);
    // The third argument is the loop flag: true when the XML does not mention it, false for the
    // second option.
    const first = Object.assign(new ChoiceDetail(choice, 0, true), { textId: 3, id: 30 });
    // The last argument of the reference, 1, is the position of the option. The `ISRef` element
    // gives only the kind and the id.
    const second = Object.assign(new ChoiceDetail(choice, 1, false), {
      showOnScreen: false,
      instructionReference: new InstructionReference(InstructionType.LoadQuestionPath, 70, 1),
      allowMultiple: true,
      reportTypeInstruction: 3,
      showOnJob: true,
    });
    // The strict comparison also checks the class and rejects extra properties, so a plain option
    // must not pick up the buffer settings from the XML.
    expect([...choice.choiceDetails.values()]).toStrictEqual([first, second]);

    const variableChoice = build<VariableChoice>('ChoiceVar', options);
    expect([...variableChoice.choiceDetails.keys()]).toEqual([0, 1]);
    const option = variableChoice.getChoiceDetail(1);
    expect(option).toBeInstanceOf(VariableChoiceDetail);
    // `Storage` holds only the index 4 here, and the reference then has the type `String`.
    expect(option).toMatchObject({
      showIfBufferEmpty: true,
      displayFromStorageString: new BufferReference(4, BufferType.String),
    });
  });

  it('warns of each property that it cannot use in an entry of an unsupported kind', () => {
    // The spy records the calls and still passes them on to the logger.
    const warn = vi.spyOn(logger, 'warn');
    const entry = build('Mute', '<TextID>3</TextID><Value>1</Value><Scan>true</Scan>');
    expect(entry.textId).toBe(3);
    // The three warnings come from `Instruction`, which `build` adds, and from `Value` and `Scan`.
    // `TextID` causes none, because the builder reads it before it visits the entry. The logger
    // gets the message in separate parts, which are joined here.
    expect(warn.mock.calls.map(([feature, ...parts]) => `${feature}: ${parts.join('')}`)).toEqual(
      Array(3).fill(`QUESTIONPATH: EntryBuilder | Unsupported entry: 8 (type: ${InstructionType.Mute})`),
    );
  });
});
