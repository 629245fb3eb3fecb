import { FixedActionId } from '../../instructionset/store/FixedActionId';
import type { Activity } from './Activity';
import { ActivityActionIds } from './ActivityActionIds';

/** Whether the drive state makes such activities, and not the driver. */
export function isFixedActionId(actionId: number | undefined): boolean {
  return actionId === ActivityActionIds.Driving || actionId === ActivityActionIds.Standstill;
}

export function isFixedActivity(activity: Activity | undefined): activity is Activity {
  return isFixedActionId(activity?.actionId);
}

/** Whether the start or the end of a shift may ask questions for it. */
export function isLoginWorkflowActionId(actionId: number | undefined): boolean {
  const { StartNewDriver, StartSameDriver, EndDriver } = FixedActionId;
  return actionId === StartNewDriver || actionId === StartSameDriver || actionId === EndDriver;
}
