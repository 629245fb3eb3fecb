import { DateRanges, getDateRange } from 'component-kit/utils/dateRanges';
import type { UnknownAction } from 'redux';
import type { Activity } from '@/core/activity/Activity';
import type { ActivityDateRange } from '@/core/activity/ActivityDateRange';
import type { DbHelper } from '@/core/database/DbHelper';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { questionPathActionTypes } from '@/questionpath/state/questionPathAction';
import { auth0ActionTypes } from '@/signin/state/authActions';
import type { ActivityAction } from './activityActions';
import {
  type ActivityLoadingState,
  activityLoadingStates,
  TabIndexes,
  activityActionTypes as types,
} from './activityActions';

export interface ActivityV1State {
  loadingState: ActivityLoadingState;
  /** The range of `activityData`. */
  selectedActivityDateRange: ActivityDateRange;
  /** Newest first. */
  activityData: Activity[];
  /** The running activity. */
  currentActivity?: Activity;
  selectedActivity?: Activity;
  /** The open activities database. */
  db?: DbHelper;
  /** The page that the stack of activity pages shows, and its route. */
  visiblePageId?: number;
  visiblePageName?: string;
  isDatePickerVisible: boolean;
  actionListTabIndex: number;
}

export const activityV1StartState: ActivityV1State = {
  loadingState: activityLoadingStates.init,
  selectedActivityDateRange: getDateRange(DateRanges.last7days),
  activityData: [],
  isDatePickerVisible: false,
  actionListTabIndex: TabIndexes.Activities,
};

export function activityReducer(
  state: ActivityV1State | undefined = activityV1StartState,
  unknownAction: UnknownAction,
): ActivityV1State {
  const action = unknownAction as ActivityAction;
  switch (action.type) {
    case types.selectActivity: {
      const { activity, forceUpdate } = action.payload;
      return { ...state, selectedActivity: forceUpdate ? activity?.clone() : activity };
    }
    case types.updateActivityData: {
      const { state: loadingState, rangeFilter, activities = [] } = action.payload;
      const next = { ...state, loadingState, selectedActivityDateRange: rangeFilter };
      if (loadingState === activityLoadingStates.failed) {
        return { ...next, activityData: [], selectedActivity: undefined };
      }
      if (loadingState !== activityLoadingStates.successful) return next;
      return {
        ...next,
        activityData: activities,
        selectedActivity: undefined,
        currentActivity: state.currentActivity ?? activities.findLast(({ endTime }) => !endTime),
      };
    }
    case types.updateActivities: {
      const { activities, currentActivity, selectedActivity } = action.payload;
      return {
        ...state,
        activityData: merge(state, activities),
        currentActivity: currentActivity ?? state.currentActivity,
        selectedActivity: selectedActivity ?? state.selectedActivity,
      };
    }
    case types.initActivityDb: {
      const { db } = action.payload;
      return { ...state, db, loadingState: db ? activityLoadingStates.ready : activityLoadingStates.init };
    }
    case types.setCurrentActivity:
      return { ...state, currentActivity: action.payload };
    case types.setVisiblePageId: {
      const { pageId, pageName } = action.payload;
      return { ...state, visiblePageId: pageId, visiblePageName: pageName };
    }
    case types.updateActivityServerId: {
      const { id, serverId } = action.payload;
      const activity = state.activityData.find((listed) => listed.id === id);
      if (!activity) {
        logger.info(
          LogFeatures.ACTIVITIES,
          `ActivityReducer | updateActivityServerId | Activity with id ${id} not found in state`,
        );
        return state;
      }
      // Changed in place, since the running and the selected activity may be the same record.
      activity.setServerId(serverId);
      return { ...state, activityData: [...state.activityData] };
    }
    case types.setDatePickerVisible:
      return { ...state, isDatePickerVisible: action.payload.visibility };
    case types.setActionListTabIndex:
      return { ...state, actionListTabIndex: action.payload.tabIndex };
    case types.closeCurrentActivity:
      state.currentActivity?.setEndTime(action.payload.endTime);
      return { ...state };
    case auth0ActionTypes.logout: {
      const { db, loadingState } = state;
      const { init, ready } = activityLoadingStates;
      // The database stays open for the next driver.
      return { ...activityV1StartState, db, loadingState: loadingState === init ? init : ready };
    }
    case questionPathActionTypes.clearAllData:
      return {
        ...state,
        loadingState: activityLoadingStates.cleanup,
        activityData: [],
        selectedActivity: undefined,
      };
    default:
      return state;
  }
}

/** Adds the activities to the list, except those outside its range. */
function merge(state: ActivityV1State, activities: readonly Activity[]): Activity[] {
  const list = [...state.activityData];
  for (const activity of activities) {
    if (!activity.inRange(state.selectedActivityDateRange)) continue;
    const known = list.findIndex(({ id }) => id === activity.id);
    if (known >= 0) {
      list[known] = activity;
      continue;
    }
    const next = list.findIndex(({ startTime }) => Number(startTime) <= Number(activity.startTime));
    list.splice(next < 0 ? list.length : next, 0, activity);
  }
  return list;
}
