import { InstructionType, PlanningColumnIdType, PlanningLevelType, SelectMethodType } from 'questionpath';
import type { Properties } from '../instructionsets/InstructionSetWriter';
import type { Draft, Spot } from './Draft';
import { question, type StepKind, silent } from './StepKind';

const kinds = InstructionType;
const { Place, Job, Product } = PlanningLevelType;

const isAtPlace = ({ level, depth }: Spot) => level === Place && depth < 2;
const imageKinds: readonly InstructionType[] = [kinds.SetDocument, kinds.SetPicture, kinds.SetSignature];
const isAskedOnce = ({ isRepeated }: Spot) => !isRepeated;

/** The landing page of the place, or of the order or product that the question is about. */
const linked = ({ dice }: Draft, { level }: Spot) => ({
  Planning: dice.pick([4, 4, ...(level >= Job ? [5, 5] : []), ...(level === Product ? [6, 6] : [])]),
});

/** A question that fills in a form of the landing page, or a single option of it. */
const form = (kind: InstructionType, weight: number, ...options: number[]): StepKind =>
  question(
    kind,
    weight,
    (draft, spot) => ({
      ...linked(draft, spot),
      ...(options.length > 0 && draft.some({ SingleItem: () => draft.dice.pick(options) }, 1)),
    }),
    // The answers to all other forms belong to the place, and would be the same in each round of a loop.
    imageKinds.includes(kind) ? undefined : isAskedOnce,
  );

const optional = (draft: Draft, spot: Spot) => ({
  ...linked(draft, spot),
  SelectMethod: SelectMethodType.Optional,
});

/** The steps that need planned work. */
export const plannedSteps: readonly StepKind[] = [
  // For an option that the form does not have, the question shows the whole form.
  form(kinds.SetProblem, 6, 1, 2, 3, 7),
  form(kinds.SetExtraInfo, 6, 11, 12),
  form(kinds.SetPallet, 6, 21),
  form(kinds.SetDocument, 6, 31, 32),
  form(kinds.SetPicture, 6),
  form(kinds.SetSignature, 8),
  question(kinds.SetScan, 2, linked),
  question(kinds.SetHyperlink, 2, optional),
  question(kinds.SetShare, 2, optional),
  question(kinds.SetJob, 8, (draft, spot) => each(draft, { ...spot, level: Job }), isAtPlace),
  question(
    kinds.SetProduct,
    4,
    (draft, spot) => each(draft, { ...spot, level: Product }),
    ({ level, depth }) => level !== Product && depth < 2,
  ),
  { kind: kinds.SetJob, weight: 4, isPossible: isAtPlace, write: bareOrder },
  { kind: kinds.STC, weight: 6, isPossible: isAtPlace, write: table },
  silent(
    kinds.FinishPlanning,
    2,
    ({ dice }) => ({ PlanningLevel: dice.pick([Place, Job]), FinishCurrentSelected: true }),
    ({ depth, isEndFixed }) => depth === 0 && !isEndFixed,
  ),
  silent(kinds.CopyPlanningToBuffer, 2, ({ dice, buffer }) => ({
    PlanningLevel: dice.pick([Place, Job]),
    ColumnID: dice.pick([
      PlanningColumnIdType.Display,
      PlanningColumnIdType.Status,
      PlanningColumnIdType.Order,
    ]),
    Destination: buffer(),
  })),
  silent(kinds.CopyBufferToPlanning, 2, ({ int }) => ({
    Source: int(),
    PlanningLevel: Place,
    ColumnID: PlanningColumnIdType.StatusQp,
  })),
];

/** One order or product after the other, or a single one. */
function each(draft: Draft, spot: Spot): Properties {
  const RecursiveLoop = draft.isTrue(4);
  const inside = { ...spot, isRepeated: spot.isRepeated || RecursiveLoop };
  return {
    Planning: 2,
    ...(RecursiveLoop && { RecursiveLoop }),
    ...(draft.isTrue(4) && { ISRef: draft.subPath(inside, `each item of level ${spot.level}`) }),
  };
}

/**
 * An order without questions of its own. What the company asks behind it is about that order, but for the forms that
 * belong to the place: these may be asked for at the place, too.
 */
function bareOrder(draft: Draft, spot: Spot) {
  const order = draft.ask(kinds.SetJob, spot, { Planning: 2, ISRef: { ...draft.set.path() } });
  const behind = { ...spot, level: Job, depth: spot.depth + 1, isRepeated: true };
  return [order, ...draft.steps(behind, 'behind the order')];
}

/** A list of orders, which another step has to load first. */
function table(draft: Draft, spot: Spot) {
  const load = draft.do(kinds.LTC, spot, {
    Level: Job,
    ParentLevel: Place,
    ...draft.some({ LoadFinished: () => true, ResultCountStore: draft.int }),
  });
  const show = draft.ask(kinds.STC, spot, {
    LTCRef: load.ID,
    ...(draft.isTrue(3) && { OnSelectionQPRef: draft.subPath(spot, 'picked') }),
    ...draft.some({ CheckOffTemporary: () => true, ShowCheckedOff: () => true }),
  });
  return [load, show];
}
