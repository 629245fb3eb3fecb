import { useEffect } from 'react';
import { deviceTypes } from '@/core/constants/appConstants';
import { PageIds } from '@/core/pages/PageIds';
import { PageNames } from '@/core/pages/PageNames';
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import { store } from '@/core/store/store';
import { onKeyboardHidden, onKeyboardShown } from '@/platform/input/keyboard';

/** Pages that show and hide the tab bar themselves. */
const pagesWithOwnRules: readonly (string | undefined)[] = [
  PageNames.ValidatePassword,
  PageNames.ProfileScreen,
];

/** Hides the tab bar on a phone while the keyboard is open. Shows nothing. */
export function KeyboardHelper(): null {
  useEffect(() => {
    const stopShown = onKeyboardShown(() => {
      const isWriting = store.getState().mainNavigation.visiblePageId === PageIds.Messaging;
      if (givesRoom() && !isWriting) store.dispatch(mainNavigationActions.keyBoardVisible(true));
    });
    const stopHidden = onKeyboardHidden(() => {
      if (givesRoom()) store.dispatch(mainNavigationActions.keyBoardVisible(false));
    });
    return () => {
      stopShown();
      stopHidden();
    };
  }, []);
  return null;
}

function givesRoom(): boolean {
  const { device, mainNavigation, setting } = store.getState();
  // The page within the settings counts only while they are on view.
  const page =
    mainNavigation.visiblePage === PageNames.SettingsTab ? setting.visibleSettingScreen : undefined;
  return device.deviceType !== deviceTypes.tablet && !pagesWithOwnRules.includes(page);
}
