import { LogFeatures } from '../../core/logging/LogFeatures';
import { logger } from '../../core/logging/logger';
import type { Activity } from '../data/Activity';
import type { ActivityDateRange } from '../data/ActivityDateRange';
import type { ActivityActionOf } from './ActivityAction';
import { activityActionTypes as types } from './activityActionTypes';
import type { ActivityLoadingState } from './activityLoadingStates';

export const activityActions = {
  updateActivityData: (
    state: ActivityLoadingState,
    rangeFilter: ActivityDateRange,
    activities?: Activity[],
  ): ActivityActionOf<'updateActivityData'> => ({
    type: types.updateActivityData,
    payload: { state, rangeFilter, activities },
  }),

  setCurrentActivity: (activity: Activity): ActivityActionOf<'setCurrentActivity'> => ({
    type: types.setCurrentActivity,
    payload: activity,
  }),

  updateActivityServerId: (id: number, serverId: number): ActivityActionOf<'updateActivityServerId'> => ({
    type: types.updateActivityServerId,
    payload: { id, serverId },
  }),

  updateActivities: (
    activities: Activity[],
    currentActivity?: Activity,
  ): ActivityActionOf<'updateActivities'> => ({
    type: types.updateActivities,
    payload: { activities, currentActivity },
  }),

  /** The stack of activity pages goes to that page. */
  setVisiblePageId(pageId?: number, pageName?: string): ActivityActionOf<'setVisiblePageId'> {
    logger.info(LogFeatures.UI, 'ActivityActions | setVisiblePageId: ', pageId, ' Page name: ', pageName);
    return { type: types.setVisiblePageId, payload: { pageId, pageName } };
  },

  setDatePickerVisible: (visibility: boolean): ActivityActionOf<'setDatePickerVisible'> => ({
    type: types.setDatePickerVisible,
    payload: { visibility },
  }),

  setActionListTabIndex: (tabIndex: number): ActivityActionOf<'setActionListTabIndex'> => ({
    type: types.setActionListTabIndex,
    payload: { tabIndex },
  }),
};
