import { BffMessage } from '../../core/bff/BffMessage';
import { driverBFFRoutes } from '../../core/bff/driverBFFRoutes';
import { httpActions } from '../../core/bff/httpConstants';
import { messagePriorities } from '../../core/bff/messagePriorities';
import type { Activity } from './Activity';
import { activityMessageTypes } from './activityMessageTypes';
import { getInsertActivityBody } from './getInsertActivityBody';

/** The report of an activity to the office. */
export function insertActivityMessage(activity: Activity): BffMessage {
  return new BffMessage(
    driverBFFRoutes.activities,
    getInsertActivityBody(activity),
    activityMessageTypes.insertActivity,
    activity,
    httpActions.post,
    messagePriorities.high,
  );
}
