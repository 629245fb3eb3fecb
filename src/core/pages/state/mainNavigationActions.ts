import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { HeaderBarOptions } from '../HeaderBarOptions';
import type { PageId } from '../PageIds';
import type { PageName } from '../PageNames';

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

export const mainNavigationActions = {
  /**
   * Shows a page. With `isModuleSwitch` it becomes the active module of the bottom bar; `id` is the conversation
   * that a chat page opens with.
   */
  changeCurrentPage(pageName: PageName, pageId: PageId, isModuleSwitch?: boolean, id: string | null = null) {
    logger.debug(LogFeatures.UI, `mainNavigationActions | changeCurrentPage(name:${pageName}, id:${pageId})`);
    return { type: mainNavigationActionTypes.changeCurrentPage, pageName, pageId, isModuleSwitch, id };
  },
  /** Without a value the bar turns from shown to hidden and back. */
  toggleTabBarVisible(payload: boolean | null = null) {
    logger.debug(LogFeatures.UI, 'mainNavigationActions | toggleTabBarVisible ');
    return { type: mainNavigationActionTypes.toggleTabBarVisible, payload };
  },
  keyBoardVisible: (visible: boolean) => ({
    type: mainNavigationActionTypes.keyBoardVisible,
    payload: visible,
  }),
  setIsNestedPage: (value: boolean) => ({
    type: mainNavigationActionTypes.setIsNestedPage,
    payload: { value },
  }),
  setHeaderBarOptions: (options: HeaderBarOptions) => ({
    type: mainNavigationActionTypes.setHeaderBarOptions,
    payload: options,
  }),
  setQPFromScreen: (pageName?: PageName) => ({
    type: mainNavigationActionTypes.setQPFromScreen,
    payload: pageName,
  }),
};
