import type { AppThunk } from '@/core/store/storeTypes';
import { activityMessageTypes } from '../data/activityMessageTypes';
import { ActivitySender, type HistoryParameters } from './ActivitySender';
import type { HistoryRequest } from './ActivityTrip';

export const activitiesActionThunks = {
  getActivityHistory:
    (parameters: HistoryParameters, context: HistoryRequest): AppThunk<Promise<void>> =>
    () =>
      ActivitySender(activityMessageTypes.activityHistory, parameters, context),
};
