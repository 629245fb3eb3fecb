/*
 * Makes up the questions that need no planned work: a table of weighted kinds, each with a
 * function that draws its properties from the dice of the draft. pickStep chooses a row, and its
 * `write` runs that function before draft.ask adds the question, so the steps of a sub-path are
 * generated before the question that leads to them. Choices and trailers get such sub-paths from
 * draft.subPath, which comes back to pickStep for the steps inside. The depth of the spot limits
 * this nesting.
 */
import {
  FontStyleType,
  InfoMessageType,
  InstructionType,
  KeyboardType,
  NfcScanType,
  VisualizationType,
} from 'questionpath';
import type { Properties } from '../instructionsets/InstructionSetWriter';
import type { Draft, Spot } from './Draft';
import { isFlat, question, type StepKind } from './StepKind';

const kinds = InstructionType;

/** Questions that can be asked everywhere. */
export const questions: readonly StepKind[] = [
  question(kinds.Numeric, 8, numeric),
  question(kinds.AlphaNumeric, 8, alphaNumeric),
  question(kinds.DateTime, 4, dateTime),
  question(kinds.Choice, 8, choice, isFlat),
  question(kinds.ChoiceVar, 4, variableChoice, isFlat),
  question(kinds.SetDocDocscan, 4, ({ dice }) => dice.pick([{}, { SingleItem: dice.between(1, 3) }])),
  question(kinds.SetDocPicture, 4, () => ({})),
  question(kinds.ScanNFC, 2, nfcScan),
  question(kinds.InfoMessage, 2, message),
  question(kinds.TrailerSelect, 1, trailer),
];

/**
 * draft.some keeps each property with a chance of two in five, and AutoSelect with one in five.
 * The functions of properties that are left out do not run.
 */
function numeric(draft: Draft, { level }: Spot): Properties {
  const { dice } = draft;
  // 0 means no format. Decimals, if chosen, is then 0 as well; with 4 it is 1 or 2.
  const Numbers = dice.pick([0, 2, 4, 7]);
  return {
    Numbers,
    ...draft.some({
      // Without a format, zeros after the decimal point are not kept.
      Decimals: () => (Numbers ? dice.between(1, 2) : 0),
      CanBeZero: () => true,
      CanBeNegativ: () => true,
      CanBeEmpty: () => true,
      Scan: () => true,
      Storage: draft.number,
      DisplayFromStorage: draft.number,
      // The level comes from the spot, so the same question gets Job inside an order and Place
      // directly at the place.
      PlanningEntry: () => level,
    }),
    ...draft.some({ AutoSelect: () => true }, 1),
  };
}

/**
 * The answer goes into a text buffer, but the text shown at first may come from a number buffer
 * too: draft.buffer picks either sort.
 */
function alphaNumeric(draft: Draft, { level }: Spot): Properties {
  return {
    ...draft.some({
      CanBeEmpty: () => true,
      Scan: () => true,
      Storage: draft.string,
      DisplayFromStorage: draft.buffer,
      Keyboard: () => draft.dice.pick([KeyboardType.AlphaNumeric, KeyboardType.Numeric]),
      PlanningEntry: () => level,
    }),
    ...draft.some({ AutoSelect: () => true }, 1),
  };
}

/**
 * A space separates date and time. dateTime looks for it, and sets AutoSelect to false for a mask
 * that has both.
 */
const masks = [
  'DD-MM-YYYY',
  'YYYY-MM-DD',
  'MM-DD-YYYY',
  'DD-MM-YYYY HH.mm',
  'YYYY-MM-DD HH.mm',
  'DD-MM HH.mm',
  'HH.mm',
];

/** How companies explain a format. */
const explanations: readonly ((mask: string) => string)[] = [
  (mask) => mask,
  (mask) => mask.replaceAll('-', '/').replace('.', ':'),
  (mask) => mask.replaceAll('-', '.'),
  (mask) => mask.replace('DD', 'TT').replace('YYYY', 'JJJJ'),
  () => 'When?',
];

/**
 * RegEx carries the format itself, and the text only explains it. For DD-MM-YYYY HH.mm the driver
 * may read DD/MM/YYYY HH:mm, TT-MM-JJJJ HH.mm or just "When?". In two of five cases there is no
 * explanation, and TextID is 0.
 */
function dateTime(draft: Draft): Properties {
  const RegEx = draft.dice.pick(masks);
  const explain = draft.dice.pick(explanations);
  return {
    Mask: { TextID: draft.isTrue(2) ? 0 : draft.text(explain(RegEx)), RegEx },
    ...draft.some({
      CanBeEmpty: () => true,
      Storage: draft.string,
      ProposeCurrent: () => true,
      ProposeTimeInAct: () => true,
    }),
    ...draft.some({ AutoSelect: () => !RegEx.includes(' ') }, 1),
  };
}

function choice(draft: Draft, spot: Spot): Properties {
  const { dice } = draft;
  const RecursiveLoop = draft.isTrue(2);
  const count = dice.between(1, 4);
  // Once an outer loop repeats the steps, everything inside stays repeated, even if this choice is
  // no loop. plannedSteps relies on this to leave out forms that would get the same answers in
  // each round.
  const inside = { ...spot, isRepeated: spot.isRepeated || RecursiveLoop };
  const Choice = Array.from({ length: count }, (_, index): Properties => {
    const name = `Option ${index + 1}`;
    // The last option ends the loop.
    const isExit = !RecursiveLoop || index === count - 1;
    // In a loop of three options, the first two get `ExitRecursiveLoop: false` and the third does
    // not. A loop with a single option has only the exit.
    return {
      TextID: draft.text(name),
      ...(draft.isTrue(3) && { ISRef: draft.subPath(inside, name) }),
      ...(!isExit && { ExitRecursiveLoop: false }),
    };
  });
  const intOrString = () => (draft.isTrue(3) ? draft.string() : draft.int());
  return {
    Choice,
    ...(RecursiveLoop && { RecursiveLoop }),
    ...draft.some({ Storage: intOrString, DisplayFromStorage: intOrString }),
    ...draft.some({ AutoSelect: () => !RecursiveLoop }, 1),
  };
}

/** The options depend on the buffers. The last one is always offered. */
function variableChoice(draft: Draft, spot: Spot): Properties {
  // At least two, so that there is always an option with a condition beside the last one, which
  // has none.
  const count = draft.dice.between(2, 4);
  const Choice = Array.from({ length: count }, (_, index): Properties => {
    const name = `Other ${index + 1}`;
    return {
      TextID: draft.text(name),
      ...(index < count - 1 && { Storage: draft.string(), ShowIfBufferEmpty: draft.isTrue(2) }),
      ...(draft.isTrue(2) && { ISRef: draft.subPath(spot, name) }),
    };
  });
  return { Choice, ...draft.some({ Storage: () => (draft.isTrue(3) ? draft.string() : draft.int()) }) };
}

function nfcScan(draft: Draft): Properties {
  const { SingleScanVisible, SingleScanHidden, MultipleScans } = NfcScanType;
  return {
    Type: draft.dice.pick([SingleScanVisible, SingleScanHidden, MultipleScans]),
    ...draft.some({ StoreScanCount: draft.int, StoreScans: draft.string }),
  };
}

function message(draft: Draft): Properties {
  const { Title, Popup, TitleAndPopup } = VisualizationType;
  return {
    MessageType: InfoMessageType.Info,
    Visualization: draft.dice.pick([Title, Popup, TitleAndPopup]),
    MessageTitlePart: [{ Order: 1, TextFix: draft.text('Notice') }],
    MessageBodyPart: [{ Order: 1, TextFix: draft.text('Mind the ramp'), FontStyle: FontStyleType.Bold }],
  };
}

/**
 * The table sets no limit on depth for this kind, so it can also be asked at depth 2. The check
 * here then leaves out the sub-path, which would otherwise nest further.
 */
function trailer(draft: Draft, spot: Spot): Properties {
  return {
    TrailerDestinationBuffer: draft.string(),
    ...(spot.depth < 2 && draft.isTrue(3) && { other: draft.subPath(spot, 'another trailer') }),
  };
}
