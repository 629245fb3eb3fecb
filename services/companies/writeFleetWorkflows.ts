import { ActionType, PlanningLevelType } from 'questionpath';
import type { Dice } from '~/e2e/roughday/Dice';
import type { SampleWorkflow } from '../instructionsets/workflows';
import { Draft } from './Draft';
import { writeDocTypes, writeLandingPage } from './writeCompany';

const firstVersion = 100;
const firstActionId = 2001;

/**
 * The workflows of a random company of the fleet platform. Each has its own instruction set, with its own ids. Adds the
 * generated parts to `story`.
 */
export function writeFleetWorkflows(dice: Dice, story: string[]): SampleWorkflow[] {
  return Array.from({ length: dice.between(2, 4) }, (_, index) => {
    const versionId = firstVersion + index;
    const draft = new Draft(dice, versionId, story);
    const name = `Workflow ${versionId}`;
    const isPlanned = draft.isTrue(2);
    const spot = { depth: 0, level: PlanningLevelType.Undefined, isPlanned, followers: [] };
    const steps = draft.steps(spot, name);
    const questionPathId = draft.set.pathOfAction(steps, isPlanned ? writeLandingPage(draft) : undefined);
    const Instruction = draft.isTrue(1) ? ActionType.Registration : ActionType.Activity;
    // Some companies have several names for the same work.
    for (const ActionID of [firstActionId + index, 3001 + index].slice(0, dice.pick([1, 1, 2])))
      draft.set.action({ ActionID, Instruction, TextID: draft.text(name), ID: questionPathId });
    writeDocTypes(draft);
    return { id: String(versionId), versionId, questionPathId, xml: draft.set.toXml() };
  });
}
