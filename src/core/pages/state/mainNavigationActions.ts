import { LogFeatures } from '../../logging/LogFeatures';
import { logger } from '../../logging/logger';
import type { HeaderBarOptions } from '../HeaderBarOptions';
import type { PageId } from '../PageIds';
import type { PageName } from '../PageNames';
import { mainNavigationActionTypes as types } from './mainNavigationActionTypes';

export const mainNavigationActions = {
  /**
   * Shows a page. With `isModuleSwitch` it becomes the active module of the bottom bar; `id` is the conversation
   * that a chat page opens with.
   */
  changeCurrentPage(pageName: PageName, pageId: PageId, isModuleSwitch?: boolean, id: string | null = null) {
    logger.debug(LogFeatures.UI, `mainNavigationActions | changeCurrentPage(name:${pageName}, id:${pageId})`);
    return { type: types.changeCurrentPage, pageName, pageId, isModuleSwitch, id };
  },
  /** Without a value the bar turns from shown to hidden and back. */
  toggleTabBarVisible(payload: boolean | null = null) {
    logger.debug(LogFeatures.UI, 'mainNavigationActions | toggleTabBarVisible ');
    return { type: types.toggleTabBarVisible, payload };
  },
  keyBoardVisible: (visible: boolean) => ({ type: types.keyBoardVisible, payload: visible }),
  setIsNestedPage: (value: boolean) => ({ type: types.setIsNestedPage, payload: { value } }),
  setHeaderBarOptions: (options: HeaderBarOptions) => ({ type: types.setHeaderBarOptions, payload: options }),
  setQPFromScreen: (pageName?: PageName) => ({ type: types.setQPFromScreen, payload: pageName }),
};
