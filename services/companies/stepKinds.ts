/*
 * Draws one step that fits a spot and has it written, which can lead back here for the steps of a
 * sub-path.
 */
import { InstructionType } from 'questionpath';
import type { Reference } from '../instructionsets/InstructionSetWriter';
import type { Draft, Spot } from './Draft';
import { plannedSteps } from './plannedSteps';
import { questions } from './questions';
import type { StepKind } from './StepKind';
import { silentSteps } from './silentSteps';

/** Finds the kind that makes a walk fail: WALK_KINDS=Numeric,SetSignature. */
const onlyKinds = process.env.WALK_KINDS?.split(',');

const forms: readonly InstructionType[] = [
  InstructionType.SetProblem,
  InstructionType.SetExtraInfo,
  InstructionType.SetPallet,
  InstructionType.SetSignature,
  InstructionType.STC,
];

export function pickStep(draft: Draft, spot: Spot): Reference[] {
  const nameOf = ({ kind }: StepKind) => `${kind} at level ${spot.level}`;
  const possible = [...questions, ...silentSteps, ...(spot.isPlanned ? plannedSteps : [])].filter(
    (step) =>
      (step.isPossible?.(spot) ?? true) &&
      !draft.askedForms.has(nameOf(step)) &&
      (!onlyKinds || onlyKinds.includes(InstructionType[step.kind])),
  );
  // A kind of weight 8 stands in the list eight times, and so is drawn four times as often as one
  // of weight 2.
  const step = draft.dice.pick(possible.flatMap((one) => Array<StepKind>(one.weight).fill(one)));
  // Noted before writing, so that the sub-paths of this step cannot ask for the same form at the
  // same level.
  if (forms.includes(step.kind)) draft.askedForms.add(nameOf(step));
  return step.write(draft, spot);
}
