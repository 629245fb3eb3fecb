export const mainNavigationActionTypes = {
  changeCurrentPage: 'CHANGE_CURRENT_PAGE',
  toggleTabBarVisible: 'TOGGLE_TABBAR_VISIBLE',
  updateSubTitleBar: 'UPDATE_SUB_TITLE_BAR',
  updateTopBar: 'UPDATE_TOP_BAR',
  keyBoardVisible: 'KEYBOARD_VISIBLE',
  setIsNestedPage: 'SET_IS_NESTED_PAGE',
  setHeaderBarOptions: 'SET_HEADER_BAR_OPTIONS',
  setQPFromScreen: 'SET_QPFROM_SCREEN',
} as const;
