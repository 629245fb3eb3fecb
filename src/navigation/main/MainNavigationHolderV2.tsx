import { Overlay } from 'component-kit/overlay/Overlay';
import { useTheme } from 'component-kit/themes/useTheme';
import { useEffect, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { ChatMoreOptionsMenu } from '@/chat/screens/conversation/ChatMoreOptionsMenu';
import { IncomingChatSnackbar } from '@/chat/screens/IncomingChatSnackbar';
import { filterActiveModules } from '@/core/configuration/features/featureAccessControl';
import { appConstants } from '@/core/constants/appConstants';
import { PageNames } from '@/core/pages/PageNames';
import type { PageProps } from '@/core/pages/pageRegistry';
import { findPage } from '@/core/pages/pageRegistry';
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import { SafeAreaContainer } from '@/core/screens/SafeAreaContainer';
import { store } from '@/core/store/store';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { ServiceTimesSync } from '@/servicetimes/data/ServiceTimesSync';
import { showOwnPicture } from '@/settings/profilePicture';
import { isSignOutProfileEnabled } from '@/signin/signout/isSignOutProfileEnabled';
import { ProfileSignOutCard } from '../signout/ProfileSignOutCard';
import { useIsStartOver } from '../start/useIsStartOver';
import { HeaderBar } from './HeaderBar';
import { MainBar } from './MainBar';
import { MainScreenFrame } from './MainScreenFrame';
import { MainTabs } from './MainTabs';
import { mainMenuForVeldor, QPScreen, settingsIcon } from './mainMenu';
import { TabFollower } from './TabFollower';

/** The main screen of a driver of the fleet platform. */
export function MainNavigationHolderV2({ navigation, route }: PageProps) {
  const dispatch = useDispatch<AppDispatch>();
  const isQuestionPath = useSelector(
    ({ mainNavigation }: RootState) => mainNavigation.visiblePage === PageNames.QuestionPath,
  );
  const isBarVisible = useSelector(({ mainNavigation }: RootState) => mainNavigation.isTabBarVisible);
  // Compared by content, since the list of active modules is made again at every start, and seldom changes.
  const active = useSelector(({ config }: RootState) =>
    config.activeVeldorModules.map(({ id }) => id).join(),
  );
  const modules = useMemo(
    () => mainMenuForVeldor.filter(({ id }) => active.split(',').includes(String(id))),
    [active],
  );
  const items = useMemo(() => [...modules, settingsIcon], [modules]);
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
                  isSignOutProfileEnabled();
                  dispatch(mainNavigationActions.changeCurrentPage(label, id, true));
                }}
              />
            )
          }
        >
          <MainTabs
            tabs={[...items, QPScreen]}
            renderFollower={(focusedTab, tabs) => (
              <TabFollower focusedTab={focusedTab} navigation={tabs} items={items} />
            )}
          />
        </MainScreenFrame>
        <OverAllPages />
      </SafeAreaContainer>
    </>
  );
}

/** Dialogs over the pages, and components that run beside them. The first page does not wait for them. */
function OverAllPages() {
  const isStartOver = useIsStartOver();
  const wantsServiceTimes = useSelector(
    ({ config }: RootState) =>
      !appConstants.featureControl || config.veldorFeaturesConfig.serviceTimes === 'Available',
  );
  if (!isStartOver) return null;
  return (
    <>
      <IncomingChatSnackbar />
      <ChatMoreOptionsMenu />
      <ProfileSignOutCard />
      {wantsServiceTimes && <ServiceTimesSync />}
    </>
  );
}

/** The choice of another vehicle, which covers the whole screen. */
function VehicleSwitch(props: PageProps) {
  const { paper } = useTheme().colors.palette.background;
  const isOpen = useSelector(
    ({ setting: { switchCompanyOrVehicle, switchPage, skipVehicle } }: RootState) =>
      switchCompanyOrVehicle && switchPage === appConstants.switchPages.vehicle && !skipVehicle,
  );
  if (!isOpen) return null;
  const SelectVehicle = findPage(PageNames.SelectVehicle);
  return (
    <Overlay>
      <View style={[styles.fill, { backgroundColor: paper }]}>
        <SelectVehicle {...props} />
      </View>
    </Overlay>
  );
}

/** Updates the menu when the settings of the company or the driver change. */
function useActiveModules(): void {
  const serviceTimes = useSelector(({ config }: RootState) => config.atWork.serviceTimes);
  const ecoReporting = useSelector(({ config }: RootState) => config.features.ecoReporting);
  const tripAccess = useSelector(({ company }: RootState) => company.selectedCompany.setScheduledTripAccess);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the effect reads these from the store
  useEffect(
    () => filterActiveModules(store.getState().config.veldorFeaturesConfig),
    [serviceTimes, ecoReporting, tripAccess],
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
});
