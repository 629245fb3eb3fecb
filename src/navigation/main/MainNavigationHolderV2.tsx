import { EmptyState } from 'component-kit/layout/EmptyState';
import { Overlay } from 'component-kit/overlay/Overlay';
import { useTheme } from 'component-kit/themes/useTheme';
import { useEffect, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { closeProfileCard } from '@/activities/screens/overviewState';
import { ChatMoreOptionsMenu } from '@/chat/screens/conversation/ChatMoreOptionsMenu';
import { IncomingChatSnackbar } from '@/chat/screens/IncomingChatSnackbar';
import { filterActiveModules } from '@/core/configuration/features/featureAccessControl';
import { appConstants } from '@/core/constants/appConstants';
import { PageNames } from '@/core/pages/PageNames';
import type { PageProps } from '@/core/pages/pageRegistry';
import { findPage } from '@/core/pages/pageRegistry';
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import { SafeAreaContainer } from '@/core/screens/SafeAreaContainer';
import { useTexts } from '@/core/startup/useTexts';
import { store } from '@/core/store/store';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { ServiceTimesSync } from '@/servicetimes/data/ServiceTimesSync';
import { showOwnPicture } from '@/settings/profilePicture';
import { ProfileSignOutCard } from '../signout/ProfileSignOutCard';
import { SignoutQueueDialog } from '../signout/SignoutQueueDialog';
import { HeaderBar } from './HeaderBar';
import { MainBar } from './MainBar';
import { MainScreenFrame } from './MainScreenFrame';
import { MainTabs } from './MainTabs';
import { ModuleFollower } from './ModuleFollower';
import { mainMenuForVeldor, QPScreen, settingsIcon } from './mainMenu';

/** The main screen of a driver of the fleet platform. */
export function MainNavigationHolderV2({ navigation, route }: PageProps) {
  const t = useTexts();
  const dispatch = useDispatch<AppDispatch>();
  const isQuestionPath = useSelector(
    ({ mainNavigation }: RootState) => mainNavigation.visiblePage === PageNames.QuestionPath,
  );
  const isBarVisible = useSelector(
    ({ mainNavigation, activities }: RootState) =>
      mainNavigation.isTabBarVisible && !activities.isActivityDetailsOpen,
  );
  const active = useSelector(({ config }: RootState) => config.activeVeldorModules);
  const wantsServiceTimes = useSelector(
    ({ config }: RootState) =>
      !appConstants.featureControl || config.veldorFeaturesConfig.serviceTimes === 'Available',
  );
  const modules = useMemo(
    () => mainMenuForVeldor.filter(({ id }) => active.some((entry) => entry.id === id)),
    [active],
  );
  const items = useMemo(() => [...modules, settingsIcon].filter(({ component }) => component), [modules]);
  useActiveModules();
  useEffect(() => dispatch(showOwnPicture()), [dispatch]);

  return (
    <>
      <VehicleSwitch navigation={navigation} route={route} />
      <SafeAreaContainer>
        <MainScreenFrame
          header={!isQuestionPath && <HeaderBar navigation={navigation} />}
          bar={
            !isQuestionPath &&
            isBarVisible && (
              <MainBar
                modules={modules}
                onPress={({ label, id }) => {
                  dispatch(closeProfileCard());
                  dispatch(mainNavigationActions.changeCurrentPage(label, id, true));
                }}
              />
            )
          }
        >
          {items.length > 0 ? (
            <MainTabs
              tabs={[...items, QPScreen]}
              renderFollower={(focusedTab, tabs) => (
                <ModuleFollower focusedTab={focusedTab} navigation={tabs} items={items} />
              )}
            />
          ) : (
            // Alone, the questions would wait for a workflow that nothing can start.
            <EmptyState
              title={t('mainPage.nothingToDo', 'There is nothing to do here yet.')}
              containerStyle={styles.empty}
            />
          )}
        </MainScreenFrame>
        <IncomingChatSnackbar />
        <ChatMoreOptionsMenu />
        <ProfileSignOutCard />
        <SignoutQueueDialog />
        {wantsServiceTimes && <ServiceTimesSync />}
      </SafeAreaContainer>
    </>
  );
}

/** Over everything while the driver changes to another vehicle. */
function VehicleSwitch(props: PageProps) {
  const { paper } = useTheme().colors.palette.background;
  const isOpen = useSelector(
    ({ setting: { switchCompanyOrVehicle, switchPage, skipVehicle } }: RootState) =>
      switchCompanyOrVehicle && switchPage === appConstants.switchPages.vehicle && !skipVehicle,
  );
  const SelectVehicle = findPage(PageNames.SelectVehicle);
  if (!isOpen || !SelectVehicle) return null;
  return (
    <Overlay>
      <View style={[styles.fill, { backgroundColor: paper }]}>
        <SelectVehicle {...props} />
      </View>
    </Overlay>
  );
}

/** The menu follows the settings of the company and of the driver. */
function useActiveModules(): void {
  const serviceTimes = useSelector(({ config }: RootState) => config.atWork.serviceTimes);
  const ecoReporting = useSelector(({ config }: RootState) => config.features.ecoReporting);
  const tripAccess = useSelector(({ company }: RootState) => company.selectedCompany.setScheduledTripAccess);
  // biome-ignore lint/correctness/useExhaustiveDependencies: it reads these from the store
  useEffect(
    () => filterActiveModules(store.getState().config.veldorFeaturesConfig),
    [serviceTimes, ecoReporting, tripAccess],
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  empty: { flex: 1, justifyContent: 'center', padding: 24 },
});
