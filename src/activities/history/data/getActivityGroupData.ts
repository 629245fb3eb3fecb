import { activityMessageTypes } from '@/activities/data/activityMessageTypes';
import { activityActionsV2 } from '@/activities/state/activityActionsV2';
import { store } from '@/core/store/store';
import type { AppThunk } from '@/core/store/storeTypes';
import type { HistoryRequest } from '../ActivityTrip';
import { activityFilterChoices, getFilterDateRange } from '../activityFilterChoices';
import { getUTCDateTime } from '../historyDates';
import { ActivitySender, type HistoryParameters } from './ActivitySender';
import { noteRequest } from './historyRequests';

export const activitiesActionThunks = {
  getActivityHistory:
    (parameters: HistoryParameters, context: HistoryRequest): AppThunk<Promise<boolean>> =>
    () =>
      ActivitySender(activityMessageTypes.activityHistory, parameters, context),
};

/**
 * Fetches the history of the chosen period, or of that of `filterIndex`. With `changedWindow` only the part from its
 * beginning on is fetched. Resolves when the history is there or has failed, with whether the backend has answered.
 */
export async function getActivityGroupData(
  filterIndex?: number,
  showLoader = false,
  changedWindow?: { from: Date | string; until: Date | string },
): Promise<boolean> {
  const { dispatch, getState } = store;
  if (showLoader) dispatch(activityActionsV2.setActivityLoader(true));
  const { activities, auth } = getState();
  if (!auth.driverId) {
    dispatch(activityActionsV2.setActivityLoader(false));
    return false;
  }
  const choice = filterIndex ?? activities.filterIndex;
  const customRange = choice === activityFilterChoices.CUSTOM_RANGE && activities.filterCustomRange;
  const period = customRange || getFilterDateRange(choice);
  const start = new Date(period.startTime);
  const changedFrom = changedWindow && new Date(changedWindow.from);
  const isPartialUpdate = changedFrom !== undefined && start < changedFrom;
  const request: HistoryRequest = {
    isPartialUpdate,
    from: isPartialUpdate ? changedFrom : start,
    until: new Date(period.endTime),
    askedAt: Date.now(),
  };
  noteRequest(request);
  const { driverId } = auth;
  const [from, until] = [getUTCDateTime(request.from), getUTCDateTime(request.until)];
  return dispatch(activitiesActionThunks.getActivityHistory({ driverId, from, until }, request));
}
