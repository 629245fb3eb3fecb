/*
 * Lists the steps that run without an answer of the driver: they fill, convert and compare
 * buffers, send messages, jump, or decide what comes next. Most rows go through `silent`, which
 * draws the properties and hands them to draft.do; two have a `write` of their own. Jumps get
 * their targets from draft.subPath and so lead back to pickStep, which isFlat limits to the upper
 * two depths.
 */
import {
  ActionType,
  InstructionType,
  ModuleViewType,
  type NumericCompareType,
  type NumericOperationType,
  SystemParameterType,
  TextMessageSendType,
} from 'questionpath';
import { intBuffer } from '../instructionsets/InstructionSetWriter';
import type { Spot } from './Draft';
import { isFlat, type StepKind, silent } from './StepKind';

const kinds = InstructionType;

const { InstructionSetModuleActivitiesPage, PlanningModule, MessagingModuleNewMessage } = ModuleViewType;
const nextViews = [InstructionSetModuleActivitiesPage, PlanningModule, MessagingModuleNewMessage];

/** Counts the rounds of a loop. */
const roundsBuffer = intBuffer(9);

/** Of a later version of the app. */
const unknownKind = 250 as InstructionType;

/**
 * SetNextQP has two rows with different conditions. One cancels the current path and is kept out
 * of the top level; the other names an activity and needs followers, as there would be nothing to
 * pick from an empty list.
 */
export const silentSteps: readonly StepKind[] = [
  silent(unknownKind, 2, () => ({})),
  silent(kinds.SetNumber, 2, ({ dice, int }) => ({ Value: dice.between(0, 5), Destination: int() })),
  {
    kind: kinds.SetString,
    weight: 2,
    // Adds the entry directly, because draft.do passes 0 as the text id and this step needs a
    // text.
    write: ({ set, text, string, dice }) => [
      set.entry(kinds.SetString, text(`Text ${dice.between(1, 3)}`), {
        DestinationIndex: string().Index,
        StartIndex: 0,
        Length: 20,
      }),
    ],
  },
  silent(kinds.NumericOperation, 2, ({ dice, number }) => ({
    Operation: dice.between(1, 4) as NumericOperationType,
    Source1: number(),
    Source2: number(),
    Destination: number(),
  })),
  silent(kinds.Convert, 2, ({ buffer }) => ({ Source: buffer(), Destination: buffer() })),
  silent(kinds.CopySystemToBuffer, 2, ({ dice, string }) => ({
    SystemParameter: dice.pick([SystemParameterType.DriverId, SystemParameterType.DriverName]),
    Destination: string(),
  })),
  silent(kinds.SendTextMessage, 2, ({ dice, text, string }) => ({
    SendMethod: dice.pick([TextMessageSendType.Immediately, TextMessageSendType.UponFinishingQuestionPath]),
    MessagePart: [
      { Order: 1, TextFix: text('Message ') },
      { Order: 2, TextBuffer: string() },
    ],
  })),
  silent(
    kinds.CompareAndJump,
    4,
    (draft, spot) => ({
      Source: draft.number(),
      CompareMethod: draft.dice.between(1, 6) as NumericCompareType,
      CompareValue: draft.dice.between(0, 50),
      TrueQP: draft.subPath(spot, 'if true'),
      ...(draft.isTrue(2) && { FalseQP: draft.subPath(spot, 'if false') }),
    }),
    isFlat,
  ),
  {
    kind: kinds.DecrementAndJump,
    weight: 2,
    isPossible: isFlat,
    // The number of rounds, 1 to 3, must be set before the step that counts it down. draft.int
    // stays within buffers 1 to 3, so a step that picks its buffer at random does not touch this
    // counter.
    write: (draft, spot) => [
      draft.do(kinds.SetNumber, spot, { Value: draft.dice.between(1, 3), Destination: roundsBuffer }),
      draft.do(kinds.DecrementAndJump, spot, {
        Source: roundsBuffer,
        TrueQP: draft.subPath(spot, 'if more'),
      }),
    ],
  },
  silent(kinds.SetNextView, 1, ({ dice }) => ({ View: dice.pick(nextViews) }), isEndOpen),
  silent(
    kinds.SetNextQP,
    1,
    () => ({ CancelCurrentQp: true }),
    (spot) => isEndOpen(spot) && spot.depth > 0,
  ),
  silent(
    kinds.SetNextQP,
    2,
    ({ dice }, { followers }) => ({
      NextQpActionId: { ActionID: dice.pick(followers), ActionType: ActionType.Activity },
    }),
    (spot) => isEndOpen(spot) && spot.followers.length > 0,
  ),
];

/**
 * A spot that says nothing about its end counts as open.
 */
function isEndOpen({ isEndFixed }: Spot): boolean {
  return !isEndFixed;
}
