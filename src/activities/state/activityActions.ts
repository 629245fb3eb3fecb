import type { Activity } from '@/core/activity/Activity';
import type { ActivityDateRange } from '@/core/activity/ActivityDateRange';
import type { DbHelper } from '@/core/database/DbHelper';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { questionPathActionTypes } from '@/questionpath/state/questionPathAction';
import type { auth0ActionTypes } from '@/signin/state/authActions';

/** Action types of the older platform's activities. Their payloads: `ActivityAction`. */
export const activityActionTypes = {
  selectActivity: 'SELECT_ACTIVITY',
  updateActivityData: 'UPDATE_ACTIVITY_DATA',
  updateActivities: 'UPDATE_ACTIVITIES',
  initActivityDb: 'INIT_ACTIVITY_DB',
  setCurrentActivity: 'SET_CURRENT_ACTIVITY',
  setVisiblePageId: 'SET_VISIBLE_PAGE_ID',
  updateActivityServerId: 'UPDATE_ACTIVITY_SERVER_ID',
  setDatePickerVisible: 'SET_DATEPICKER_VISIBLE',
  setActionListTabIndex: 'SET_ACTION_LIST_TAB_INDEX',
  closeCurrentActivity: 'CLOSE_CURRENT_ACTIVITY',
} as const;

/** The tabs of the list of actions. */
export const TabIndexes = { Activities: 0, Registrations: 1 } as const;

export const activityLoadingStates = {
  /** The database is not open yet. */
  init: 'init',
  /** A new instruction set is being stored, and the activities of the old one are about to go. */
  cleanup: 'cleanup',
  /** The database is open, and no list is loaded. */
  ready: 'ready',
  loading: 'loading',
  successful: 'successful',
  failed: 'failed',
} as const;

export type ActivityLoadingState = (typeof activityLoadingStates)[keyof typeof activityLoadingStates];

interface Payloads {
  selectActivity: { activity?: Activity; forceUpdate?: boolean };
  updateActivityData: {
    state: ActivityLoadingState;
    rangeFilter: ActivityDateRange;
    activities?: Activity[];
  };
  /** Absent fields leave the running and the selected activity as they are. */
  updateActivities: { activities: Activity[]; currentActivity?: Activity; selectedActivity?: Activity };
  initActivityDb: { db?: DbHelper };
  setCurrentActivity: Activity;
  setVisiblePageId: { pageId?: number; pageName?: string };
  updateActivityServerId: { id: number; serverId: number };
  setDatePickerVisible: { visibility: boolean };
  setActionListTabIndex: { tabIndex: number };
  closeCurrentActivity: { endTime: Date };
}

export type ActivityActionOf<Key extends keyof Payloads> = {
  type: (typeof activityActionTypes)[Key];
  payload: Payloads[Key];
};

export type ActivityAction =
  | { [Key in keyof Payloads]: ActivityActionOf<Key> }[keyof Payloads]
  | { type: typeof auth0ActionTypes.logout }
  | { type: typeof questionPathActionTypes.clearAllData };

export const activityActions = {
  updateActivityData: (
    state: ActivityLoadingState,
    rangeFilter: ActivityDateRange,
    activities?: Activity[],
  ): ActivityActionOf<'updateActivityData'> => ({
    type: activityActionTypes.updateActivityData,
    payload: { state, rangeFilter, activities },
  }),

  setCurrentActivity: (activity: Activity): ActivityActionOf<'setCurrentActivity'> => ({
    type: activityActionTypes.setCurrentActivity,
    payload: activity,
  }),

  updateActivityServerId: (id: number, serverId: number): ActivityActionOf<'updateActivityServerId'> => ({
    type: activityActionTypes.updateActivityServerId,
    payload: { id, serverId },
  }),

  updateActivities: (
    activities: Activity[],
    currentActivity?: Activity,
  ): ActivityActionOf<'updateActivities'> => ({
    type: activityActionTypes.updateActivities,
    payload: { activities, currentActivity },
  }),

  /** Opens a page in the stack of activity pages. */
  setVisiblePageId(pageId?: number, pageName?: string): ActivityActionOf<'setVisiblePageId'> {
    logger.info(LogFeatures.UI, 'ActivityActions | setVisiblePageId: ', pageId, ' Page name: ', pageName);
    return { type: activityActionTypes.setVisiblePageId, payload: { pageId, pageName } };
  },

  setDatePickerVisible: (visibility: boolean): ActivityActionOf<'setDatePickerVisible'> => ({
    type: activityActionTypes.setDatePickerVisible,
    payload: { visibility },
  }),

  setActionListTabIndex: (tabIndex: number): ActivityActionOf<'setActionListTabIndex'> => ({
    type: activityActionTypes.setActionListTabIndex,
    payload: { tabIndex },
  }),
};
