import type { Translate } from 'component-kit/i18n/TranslateContext';
import type { TripActivity } from './ActivityTrip';

export const isDrivingState = (text?: string | null): boolean => text?.toLowerCase() === 'driving';

export const isStandstillState = (text?: string | null): boolean => !isDrivingState(text);

/** The name of an activity that the driver has started, or the kind of one that follows from the drive state. */
export function getActivityName(
  { activityName, activityType }: Pick<TripActivity, 'activityName' | 'activityType'>,
  t: Translate,
): string {
  return activityName || getActivityNameByType(activityType, t);
}

export function getActivityNameByType(type: string | undefined, t: Translate): string {
  return isDrivingState(type)
    ? t('driverActivity.driving_activity', 'Driving')
    : t('driverActivity.standstill_activity', 'Standstill');
}
