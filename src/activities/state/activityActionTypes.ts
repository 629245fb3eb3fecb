/** What can happen to the older platform's activities on screen. Their payloads: `ActivityAction`. */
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
