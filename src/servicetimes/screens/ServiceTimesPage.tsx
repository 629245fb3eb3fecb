import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Alert } from 'component-kit/layout/Alert';
import { Tabs } from 'component-kit/layout/Tabs';
import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { Animated, type ScrollViewProps, StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { bffConnectionStates } from '@/core/bff/bffConnectionStates';
import { DisabledTabIndexByName, TabIndexByName } from '@/core/configuration/state/serviceTimesTabEnums';
import { HeaderBarHandler } from '@/core/pages/HeaderBarHandler';
import { PageIds } from '@/core/pages/PageIds';
import { PageNames } from '@/core/pages/PageNames';
import type { PageNavigation } from '@/core/pages/pageRegistry';
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import { usePageFocus } from '@/core/pages/usePageFocus';
import { FullScreenLoader } from '@/core/screens/FullScreenLoader';
import { LoadErrorState } from '@/core/screens/LoadErrorState';
import { useIsTablet } from '@/core/store/selectors';
import type { AppDispatch, AppThunk, RootState } from '@/core/store/storeTypes';
import { syncRemainingTimes } from '../data/serviceTimesSender';
import serviceTimesActions, { serviceTimesActionTypes } from '../state/serviceTimesActions';
import { OutdatedTimesBanner } from './connectionAlerts';
import { ServiceTimeDetailView } from './ServiceTimeDetailView';
import {
  availableCards,
  DrivingTimesTab,
  getDashboardStatus,
  headerTravel,
  RestingTimesTab,
  ServiceTimesDashboardTab,
  useTabNames,
} from './serviceTimeTabs';

export interface ServiceTimesPageProps {
  navigation?: PageNavigation;
  /** On a phone, the main screen's bar is part of the page, and scrolls out of view with it. */
  appBar?: ReactNode;
}

const syncInterval = 30_000;

const hasDashboardTab = ({ config }: RootState) => getDashboardStatus(config.serviceTimes.dashboard);

/** The time that the driver may still drive, and the rest that he has still to take. */
export function ServiceTimesPage({ navigation, appBar }: ServiceTimesPageProps) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const isTablet = useIsTablet();
  const { dashboard, driving, resting } = useTabNames();
  const deviceType = useSelector(({ device }: RootState) => device.deviceType);
  const tabIndex = useSelector(({ serviceTimesData }: RootState) => serviceTimesData.activeTabIndex);
  const detailedView = useSelector(({ serviceTimesData }: RootState) => serviceTimesData.detailedView);
  const hasShadow = useSelector(({ serviceTimesData }: RootState) => serviceTimesData.isServiceTimesShadow);
  const buttons = useSelector(hasDashboardTab) ? [dashboard, driving, resting] : [driving, resting];
  const { handleScroll, translateY } = useScrollingHeader(tabIndex);
  useFreshTimes();

  return (
    <View style={styles.page}>
      <HeaderBarHandler
        navigation={navigation}
        title={t('pagesNames.servicetimes', 'Service time')}
        isInPageOnPhones
      />
      {detailedView && <ServiceTimeDetailView deviceType={deviceType} detailedView={detailedView} />}
      <Animated.View style={[styles.fill, !isTablet && [styles.moving, { transform: [{ translateY }] }]]}>
        {appBar}
        <Tabs
          testID="TabsID"
          buttons={buttons}
          aligned={isTablet}
          // The dashboard tab can vanish while the last of three tabs is selected.
          selectedIndex={Math.min(tabIndex, buttons.length - 1)}
          onPress={(index) => dispatch(serviceTimesActions.updateSelectedTab(index))}
          containerStyle={hasShadow && styles.raised}
        />
        <Body tabIndex={tabIndex} handleScroll={handleScroll} />
      </Animated.View>
    </View>
  );
}

function Body({ tabIndex, handleScroll }: { tabIndex: number; handleScroll: ScrollViewProps['onScroll'] }) {
  const dispatch = useDispatch<AppDispatch>();
  const { drivingTimes, restingTimes, loader, dashboardScreenContent } = useSelector(
    ({ serviceTimesData }: RootState) => serviceTimesData,
  );
  const connectionState = useSelector(({ bffReducer }: RootState) => bffReducer.connectionState);
  const hasDashboard = useSelector(hasDashboardTab);

  const isAway = connectionState === bffConnectionStates.noBFFConnection;
  // Without network, no answer would end the loader.
  const isOffline = connectionState === bffConnectionStates.noNetworkConnection;
  const isLoading = loader && !isOffline && !isAway;
  if (isLoading && !(drivingTimes && restingTimes)) return <FullScreenLoader />;
  if (!isOffline && !drivingTimes && !restingTimes) {
    return <LoadErrorState onReloadPress={() => dispatch(reload)} />;
  }

  const drivingIndex: number =
    dashboardScreenContent.length > 0 ? TabIndexByName.Driving : DisabledTabIndexByName.Driving;
  return (
    <>
      <OutdatedTimesBanner />
      {hasDashboard && tabIndex === TabIndexByName.Dashboard ? (
        <>
          <ReorderHint />
          <ServiceTimesDashboardTab handleScroll={handleScroll} />
        </>
      ) : tabIndex === drivingIndex ? (
        <DrivingTimesTab handleScroll={handleScroll} />
      ) : (
        <RestingTimesTab handleScroll={handleScroll} />
      )}
    </>
  );
}

function ReorderHint() {
  const t = useTranslate();
  const dispatch = useDispatch();
  const isWanted = useSelector(
    ({ serviceTimesData, config }: RootState) =>
      !serviceTimesData.dontShowReorderAlert && availableCards(config.serviceTimes.dashboard).length > 1,
  );
  if (!isWanted) return null;
  return (
    <Alert
      testID="reorderHint"
      type="info"
      message={t('serviceTimes.dashboardAlert', 'You can reorder and edit items from settings page.')}
      action={t('serviceTimes.dashboardAction', 'Go to settings')}
      onAction={() => {
        dispatch(serviceTimesActions.setGoToServicetimeSetting(true));
        dispatch(mainNavigationActions.changeCurrentPage(PageNames.SettingsTab, PageIds.Settings, true));
      }}
      close
      onClose={() => dispatch(serviceTimesActions.setReorderAlert(true))}
      containerStyle={styles.hint}
    />
  );
}

const askForTimes: AppThunk = (dispatch, getState) => {
  const { driverId } = getState().auth;
  if (driverId) void syncRemainingTimes(dispatch as AppDispatch, driverId);
};

const reload: AppThunk<Promise<void>> = async (dispatch, getState) => {
  const { driverId } = getState().auth;
  if (!driverId) return;
  const showLoader = (payload: boolean) =>
    dispatch({ type: serviceTimesActionTypes.setLoaderVisible, payload });
  showLoader(true);
  await syncRemainingTimes(dispatch as AppDispatch, driverId);
  showLoader(false);
};

/** Asks for the times when the driver opens the page, and every 30 seconds while it is on view. */
function useFreshTimes(): void {
  const dispatch = useDispatch<AppDispatch>();
  const isFocused = usePageFocus();
  const isVisible = useSelector(
    ({ mainNavigation }: RootState) => mainNavigation.visiblePageId === PageIds.ServiceTimes,
  );
  const isIdle = useSelector(
    ({ bffReducer }: RootState) => bffReducer.connectionState === bffConnectionStates.idle,
  );
  const ask = useEffectEvent((isRepeat: boolean) => {
    if (isVisible && (isIdle || !isRepeat)) dispatch(askForTimes);
  });
  useEffect(() => {
    if (!isFocused) return;
    ask(false);
    const timer = setInterval(() => ask(true), syncInterval);
    return () => clearInterval(timer);
  }, [isFocused]);
}

function useScrollingHeader(tabIndex: number) {
  const dispatch = useDispatch();
  const isFocused = usePageFocus();
  const [{ offset, ...header }] = useState(() => {
    const y = new Animated.Value(0);
    return {
      offset: y,
      handleScroll: Animated.event([{ nativeEvent: { contentOffset: { y } } }], { useNativeDriver: false }),
      translateY: y.interpolate({
        inputRange: [0, 2 * headerTravel],
        outputRange: [0, -headerTravel],
        extrapolate: 'clamp',
      }),
    };
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: another tab, or one that is drawn anew, begins at its top
  useEffect(() => {
    offset.setValue(0);
    dispatch(serviceTimesActions.setServiceTimesShadow(false));
  }, [tabIndex, isFocused]);
  return header;
}

const styles = StyleSheet.create({
  page: { flex: 1, overflow: 'hidden' },
  fill: { flex: 1 },
  moving: { marginBottom: -headerTravel },
  raised: { zIndex: 1, boxShadow: '0 3px 3px rgba(0, 16, 36, 0.15)' },
  hint: { margin: 16, marginBottom: 0 },
});
