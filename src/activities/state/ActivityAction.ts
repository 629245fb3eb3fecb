import type { DbHelper } from '../../core/database/DbHelper';
import type { auth0ActionTypes } from '../../core/signin/state/auth0ActionTypes';
import type { questionPathActionTypes } from '../../questionpath/state/questionPathActionTypes';
import type { Activity } from '../data/Activity';
import type { ActivityDateRange } from '../data/ActivityDateRange';
import type { activityActionTypes } from './activityActionTypes';
import type { ActivityLoadingState } from './activityLoadingStates';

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
