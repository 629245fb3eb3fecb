import { ActionType, InstructionType, PlanningLevelType } from 'questionpath';
import { FixedActionId } from '@/core/activity/FixedActionId';
import type { Dice } from '~/e2e/roughday/Dice';
import { landingPage } from '../instructionsets/atTheCustomer';
import type { Reference } from '../instructionsets/InstructionSetWriter';
import { Draft, type Spot } from './Draft';
import { pickSettings } from './vehicleSettings';

export interface Company {
  /** The instruction set. */
  xml: string;
  settings: ReturnType<typeof pickSettings>;
  /** The work at planned places. */
  placeActionIds: readonly number[];
  /** Those of `placeActionIds` that only lead to the next action. */
  leadingActionIds: readonly number[];
  followingActionId: number;
  /** Those of `placeActionIds` that finish the whole trip and not only the place. */
  tripEndingActionIds: readonly number[];
  /** The generated parts of the company, for the message of a failed test. */
  story: readonly string[];
}

const kinds = InstructionType;
const activityIds = [2001, 2002, 2003];
/** For places at which the work can be done in several ways. */
const alternativeIds = [2004, 2005];
const [followingId] = activityIds as [number];
const leadingId = 2003;
const tripEndingId = 2002;

/**
 * A random company. Its drivers choose their activities themselves, which may end in any way, or all activities are
 * planned, and each one finishes its place or leads to the next.
 */
export function writeCompany(dice: Dice, { isPlannedOnly }: { isPlannedOnly: boolean }): Company {
  const story: string[] = [];
  const draft = new Draft(dice, 9, story);
  const { set } = draft;
  const spot: Spot = {
    depth: 0,
    level: PlanningLevelType.Undefined,
    isPlanned: false,
    followers: [],
    isEndFixed: isPlannedOnly,
  };
  const { Place, Trip } = PlanningLevelType;

  // A registration fills in the forms of the activity beside it.
  const registration = { ...spot, level: Place, isPlanned: draft.isTrue(3) };
  const registrationPath = set.pathOfAction(draft.steps(registration, 'Registration'));
  set.action({
    ActionID: 3001,
    Instruction: ActionType.Registration,
    TextID: draft.text('Registration'),
    ID: registrationPath,
  });
  // No activity follows the end of a shift.
  for (const [ActionID, name, fixedId, followers] of [
    [3002, 'Start of shift', FixedActionId.StartNewDriver, activityIds],
    [3003, 'End of shift', FixedActionId.EndDriver, []],
  ] as const) {
    draft.askedForms.clear();
    set.action({
      ActionID,
      Instruction: ActionType.Registration,
      TextID: draft.text(name),
      ID: set.pathOfAction(draft.steps({ ...spot, followers }, name)),
      FixedActionId: fixedId,
      DisableInfo: 3,
    });
  }

  const hasAlternatives = isPlannedOnly && draft.isTrue(3);
  const tripEndingActionIds = isPlannedOnly && draft.isTrue(2) ? [tripEndingId] : [];
  for (const id of hasAlternatives ? [...activityIds, ...alternativeIds] : activityIds) {
    const name = `Activity ${id}`;
    const isPlanned = isPlannedOnly || draft.isTrue(4);
    draft.askedForms.clear();
    const followers = activityIds.filter((other) => other !== id);
    const steps = draft.steps({ ...spot, level: Place, isPlanned, followers }, name);
    if (isPlannedOnly && id === leadingId) steps.push(leadOn(draft));
    else if (isPlannedOnly) steps.push(finish(draft, Place));
    if (tripEndingActionIds.includes(id)) steps.push(finish(draft, Trip));
    const page = isPlanned && draft.isTrue(4) ? writeLandingPage(draft) : undefined;
    const ID = set.pathOfAction(steps, page);
    const options = {
      ...((isPlannedOnly || page || draft.isTrue(2)) && { LinkedPlyxRegistration: registrationPath }),
      ...(draft.isTrue(id === leadingId ? 3 : 1) && { CloseQpWhenDriving: true }),
      ...(isPlanned && { PlaceActionID: 1 + (id % 3) }),
      ...(hasAlternatives &&
        alternativeIds.includes(id) && {
          PlyxPlaceActionID: [followingId],
          PlanningModule: dice.pick(['0', '1;2', '3']),
        }),
    };
    set.action({ ActionID: id, TextID: draft.text(name), ID, ...options });
    draft.tell(1, JSON.stringify(options));
  }

  writeDocTypes(draft);
  const settings = pickSettings(dice, isPlannedOnly);
  story.push(JSON.stringify(settings.Message.FunctionalConfig));
  return {
    xml: set.toXml(),
    settings,
    placeActionIds: activityIds,
    leadingActionIds: isPlannedOnly ? [leadingId] : [],
    followingActionId: followingId,
    tripEndingActionIds,
    story,
  };
}

const leadOn = ({ set }: Draft): Reference =>
  set.entry(kinds.SetNextQP, 0, {
    NextQpActionId: { ActionID: followingId, ActionType: ActionType.Activity },
  });

const finish = ({ set }: Draft, PlanningLevel: PlanningLevelType): Reference =>
  set.entry(kinds.FinishPlanning, 0, { PlanningLevel, FinishCurrentSelected: true });

/** A random selection of the forms in their order. */
export function writeLandingPage(draft: Draft): Reference[] {
  const [page, ...forms] = landingPage(draft.set, draft.set.path());
  const chosen = forms.filter(() => draft.isTrue(3));
  draft.tell(1, `landing page with forms ${chosen.map((form) => forms.indexOf(form) + 1).join(', ')}`);
  return [page!, ...chosen];
}

export function writeDocTypes(draft: Draft): void {
  if (draft.isTrue(1)) return;
  const kindsOfPaper = ['Waybill', 'Receipt', 'Old waybill'];
  for (const [index, name] of kindsOfPaper.entries())
    draft.set.docType(index + 1, draft.text(name), index < 2);
}
