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
  /** The ids of the actions that follow on planned work, by the id of that work. */
  followers: ReadonlyMap<number, number>;
  /** Those of `placeActionIds` that finish the whole trip and not only the place. */
  tripEndingActionIds: readonly number[];
  /** Activities and registrations that the driver can also choose himself. */
  listedActionIds: readonly number[];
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
const registrationId = 3001;
/** Leads from the first to the last work at a place. */
const betweenId = 3005;
/** Follow on the last work at a place, or on another registration. */
const afterwards = { registration: 3004, withoutQuestions: 2006 };
/** Has the same questions as the registration. */
const alikeId = 2011;
const unquestionedId = 2012;
/** The company has deleted this activity, and still names it. */
const deletedId = 2999;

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
  const registrationSteps = draft.steps(registration, 'Registration');
  const listedActionIds: number[] = [];
  if (isPlannedOnly) {
    writeAfterwards(draft, spot);
    const name = 'Registration in between';
    set.action({
      ActionID: betweenId,
      Instruction: ActionType.Registration,
      TextID: draft.text(name),
      ID: set.pathOfAction([...draft.steps(spot, name), leadTo(draft, followingId)]),
    });
    if (draft.isTrue(3)) listedActionIds.push(registrationId);
    if (draft.isTrue(2)) registrationSteps.push(leadTo(draft, afterwards.registration));
  }
  const registrationPath = set.pathOfAction(registrationSteps);
  const others = [{ ActionID: alikeId, ID: registrationPath }, { ActionID: unquestionedId }];
  for (const action of others)
    if (draft.isTrue(2)) set.action({ TextID: draft.text('Other work'), ...action });
  set.action({
    ActionID: registrationId,
    Instruction: ActionType.Registration,
    TextID: draft.text('Registration'),
    ID: registrationPath,
  });
  // No activity follows the end of a shift.
  for (const [ActionID, name, fixedId, followers] of [
    [3002, 'Start of shift', FixedActionId.StartNewDriver, [...activityIds, deletedId]],
    [3003, 'End of shift', FixedActionId.EndDriver, []],
  ] as const) {
    draft.askedForms.clear();
    set.action({
      ActionID,
      Instruction: ActionType.Registration,
      // No page shows its name.
      TextID: draft.isTrue(2) ? 0 : draft.text(name),
      ID: set.pathOfAction(draft.steps({ ...spot, followers }, name)),
      FixedActionId: fixedId,
      DisableInfo: 3,
    });
  }

  const hasAlternatives = isPlannedOnly && draft.isTrue(3);
  const leadsTo = new Map<number, number>();
  const tripEndingActionIds = isPlannedOnly && draft.isTrue(2) ? [tripEndingId] : [];
  for (const id of hasAlternatives ? [...activityIds, ...alternativeIds] : activityIds) {
    const name = `Activity ${id}`;
    const isPlanned = isPlannedOnly || draft.isTrue(4);
    draft.askedForms.clear();
    const followers = [...activityIds, deletedId].filter((other) => other !== id);
    const steps = draft.steps({ ...spot, level: Place, isPlanned, followers }, name);
    if (isPlannedOnly && id === leadingId) leadsTo.set(id, dice.pick([followingId, betweenId]));
    else if (isPlannedOnly) steps.push(finish(draft, Place));
    if (tripEndingActionIds.includes(id)) steps.push(finish(draft, Trip));
    if (isPlannedOnly && id === followingId && draft.isTrue(3))
      leadsTo.set(id, dice.pick([registrationId, ...Object.values(afterwards)]));
    const followerId = leadsTo.get(id);
    if (followerId) steps.push(leadTo(draft, followerId));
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
    if (listedActionIds.length > 0 && draft.isTrue(3)) {
      set.action({ ActionID: 100 + id, TextID: draft.text(name), ID });
      listedActionIds.push(100 + id);
    }
    draft.tell(1, JSON.stringify(options));
  }

  writeDocTypes(draft);
  const settings = pickSettings(dice, isPlannedOnly && listedActionIds.length === 0);
  story.push(JSON.stringify(settings.Message.FunctionalConfig));
  return {
    xml: set.toXml(),
    settings,
    placeActionIds: activityIds,
    leadingActionIds: isPlannedOnly ? [leadingId] : [],
    followers: leadsTo,
    tripEndingActionIds,
    listedActionIds,
    story,
  };
}

function leadTo(draft: Draft, ActionID: number): Reference {
  draft.tell(1, `leads to ${ActionID}`);
  const actionType = ActionID > 3000 ? ActionType.Registration : ActionType.Activity;
  return draft.set.entry(kinds.SetNextQP, 0, { NextQpActionId: { ActionID, ActionType: actionType } });
}

function writeAfterwards(draft: Draft, spot: Spot): void {
  const { set } = draft;
  const name = 'Last registration';
  set.action({
    ActionID: afterwards.registration,
    Instruction: ActionType.Registration,
    TextID: draft.text(name),
    ID: set.pathOfAction(draft.steps(spot, name)),
  });
  set.action({
    ActionID: afterwards.withoutQuestions,
    TextID: draft.text('Tea'),
    ID: set.pathOfAction([]),
    LinkedPlyxRegistration: 1,
  });
}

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
    draft.set.docType(index + 1, draft.name(name), index < 2);
}
