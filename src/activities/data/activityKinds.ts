import { type Activity, ActivityActionIds, Vehicle } from '@/core/activity/Activity';
import { FixedActionId } from '@/core/activity/FixedActionId';

/** The id of an activity that the backend does not know yet begins with this, followed by the start time. */
export const internalActivityPrefix = 'internal_';

/** Takes the place of the vehicle wherever an activity or a position has none. */
export const dummyVehicle = new Vehicle(25, 'Not linked', 'Not linked');

/** Whether activities of this kind follow from the drive state, and not from the driver's choice. */
export function isFixedActionId(actionId: number | undefined): boolean {
  return actionId === ActivityActionIds.Driving || actionId === ActivityActionIds.Standstill;
}

export function isFixedActivity(activity: Activity | undefined): activity is Activity {
  return isFixedActionId(activity?.actionId);
}

/** Whether the action is the start or the end of a shift, for which the driver may have to answer questions. */
export function isLoginWorkflowActionId(actionId: number | undefined): boolean {
  const { StartNewDriver, StartSameDriver, EndDriver } = FixedActionId;
  return actionId === StartNewDriver || actionId === StartSameDriver || actionId === EndDriver;
}

/** Only activities on a vehicle are reported to the office. */
export function isReported({ vehicle }: Activity): boolean {
  return Boolean(vehicle?.id);
}
