import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { CircularProgress } from 'component-kit/indicators/CircularProgress';
import { Snackbar } from 'component-kit/layout/Snackbar';
import { memo, useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { VehicleLook } from '@/activities/drivestate/VehicleLook';
import { type PageId, PageIds } from '@/core/pages/PageIds';
import type { PageProps } from '@/core/pages/pageRegistry';
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import { SafeAreaContainer } from '@/core/screens/SafeAreaContainer';
import { ReadOutLoudOnNotification } from '@/core/speech/ReadOutLoudDialog';
import { speakText } from '@/core/speech/speakText';
import { store } from '@/core/store/store';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { tryStep } from '@/core/utils/failures';
import { MessagesLoader } from '@/messaging/MessagesLoader';
import { MessagingMenu } from '@/messaging/screens/MessagingHeader';
import { NewMessageDialog } from '@/messaging/screens/NewMessageDialog';
import { planningNavigationHandlers } from '@/planning/screens/planningNavigationHandlers';
import { showOwnPicture } from '@/settings/profilePicture';
import { authenticationStates } from '@/signin/state/authStates';
import { MainScreenPopups } from '../popups/MainScreenPopups';
import { ProfileSignOutCard } from '../signout/ProfileSignOutCard';
import { useIsStartOver } from '../start/useIsStartOver';
import { HeaderBar } from './HeaderBar';
import { MainBar } from './MainBar';
import type { MainMenuItem } from './MainMenuItem';
import { MainScreenFrame } from './MainScreenFrame';
import { MainTabs } from './MainTabs';
import { getMainMenuWithActiveModules, QPScreen, settingsIcon } from './mainMenu';
import { TabFollower } from './TabFollower';
import { useShiftWatch } from './useShiftWatch';

/** Pages without header bar and menu. */
const fullScreenPages: readonly PageId[] = [
  PageIds.QuestionPath,
  PageIds.ChangePassword,
  PageIds.ValidatePassword,
];

/** The main screen of a driver who works with a vehicle of the older platform. */
export function MainNavigationHolder({ navigation }: Pick<PageProps, 'navigation'>) {
  const dispatch = useDispatch<AppDispatch>();
  const isSignedOut = useSelector(
    ({ auth }: RootState) => auth.loggedInState === authenticationStates.logged_out,
  );
  const isSendingQueue = useSelector(({ profile }: RootState) => profile.isSendingQueueRequest);
  const isFullScreen = useSelector(
    ({ mainNavigation: { visiblePageId, headerBarOptions } }: RootState) =>
      fullScreenPages.includes(visiblePageId) || headerBarOptions.title === QPScreen.label,
  );
  const isBarVisible = useSelector(
    ({ mainNavigation, messagingReducer }: RootState) =>
      mainNavigation.isTabBarVisible && !messagingReducer.toggleSearchIsVisible,
  );
  const atWork = useSelector(({ config }: RootState) => config.atWork);
  const modules = getMainMenuWithActiveModules(atWork);
  const items = [...modules, settingsIcon];
  useShiftWatch();
  useEffect(() => dispatch(showOwnPicture()), [dispatch]);

  const openPage = ({ label, id }: MainMenuItem) => {
    dispatch(mainNavigationActions.changeCurrentPage(label, id, true));
    if (id !== PageIds.PlanningModule) return;
    planningNavigationHandlers.onPressPlanningTabBar(
      navigation,
      store.getState().mainNavigation.headerBarOptions,
    );
  };

  if (isSignedOut) return null;
  return (
    <SafeAreaContainer>
      {!isSendingQueue && <MainScreenPopups />}
      <MainScreenFrame
        header={!isFullScreen && <HeaderBar navigation={navigation} />}
        bar={!isFullScreen && isBarVisible && <MainBar modules={modules} onPress={openPage} />}
      >
        <MainTabs
          tabs={[...modules, ...(isFullScreen ? [QPScreen] : []), settingsIcon]}
          renderFollower={(focusedTab, tabs) => (
            <TabFollower focusedTab={focusedTab} navigation={tabs} items={items} />
          )}
        />
      </MainScreenFrame>
      <OverAllPages />
    </SafeAreaContainer>
  );
}

/** Memoised, so that it is not drawn again when a workflow opens or closes. */
const OverAllPages = memo(function OverAllPages() {
  const isStartOver = useIsStartOver();
  const isMessageOpening = useSelector(({ messagingReducer: { pushNotificationInfo } }: RootState) =>
    Boolean((pushNotificationInfo || undefined)?.showLoader),
  );
  return (
    <>
      <MessagingMenu />
      {isStartOver && <MessagesLoader />}
      <NewMessageDialog />
      <ReadOutLoudOnNotification />
      {isMessageOpening && <CircularProgress blockUI />}
      <VehicleLook />
      <MessagingNotice />
      <ProfileSignOutCard />
    </>
  );
});

/** Tells the driver when text messages are switched off for the vehicle. */
function MessagingNotice() {
  const t = useTranslate();
  const option = useSelector(({ config }: RootState) => config.atWork.textMessaging);
  const [isOpen, setIsOpen] = useState(false);
  useEffect(() => {
    if (option !== 'NotAvailable') return;
    setIsOpen(true);
    void tryStep('silence', () => speakText('', true));
  }, [option]);
  return (
    <Snackbar
      open={isOpen}
      message={t('mainNavigationHolder.messagingConfig', 'Text Messaging Disabled')}
      closeButtonAvailable
      onClose={() => setIsOpen(false)}
      containerStyle={styles.notice}
    />
  );
}

const styles = StyleSheet.create({
  notice: { position: 'absolute', bottom: 80, width: 300, alignSelf: 'center' },
});
