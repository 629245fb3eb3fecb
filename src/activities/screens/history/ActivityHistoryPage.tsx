import { Divider } from 'component-kit/basics/Divider';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Snackbar } from 'component-kit/layout/Snackbar';
import { useTheme } from 'component-kit/themes/useTheme';
import { useCallback, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { activityFilterChoices } from '@/activities/history/activityFilterChoices';
import { getActivityGroupData } from '@/activities/history/data/getActivityGroupData';
import { activityActionsV2 } from '@/activities/state/activityActionsV2';
import { HeaderBarHandler } from '@/core/pages/HeaderBarHandler';
import { PageNames } from '@/core/pages/PageNames';
import type { PageProps } from '@/core/pages/pageRegistry';
import { useWithoutTabBar } from '@/core/pages/useWithoutTabBar';
import { BriefLoader } from '@/core/screens/BriefLoader';
import { selectIsOffline } from '@/core/store/selectors';
import type { RootState } from '@/core/store/storeTypes';
import { ActivityFilterSheet } from './ActivityFilterSheet';
import { ActivityHistoryHeader } from './ActivityHistoryHeader';
import { ActivityHistoryList } from './ActivityHistoryList';
import { ActivityRangeCalendar } from './ActivityRangeCalendar';
import { ActivityStackPageNames } from './ActivityStackPageNames';
import { ConnectionStatusBanner } from './ConnectionStatusBanner';
import { FabButton } from './FabButton';
import { ActivityEmptyState, ActivityErrorState } from './historyNotices';
import { useActivityDataSync } from './useActivityDataSync';
import { useHistoryFetches } from './useHistoryFetches';

export interface ActivityHistoryParameters {
  /** The notice about the activity that the driver has just started. */
  newActivityStartedText?: string;
}

/** The history of a driver of the fleet platform, with the button for a new activity. */
export function ActivityHistoryPage({ navigation, route }: PageProps) {
  const t = useTranslate();
  const dispatch = useDispatch();
  const { background } = useTheme().colors.palette;
  const hasFailed = useSelector(({ activities }: RootState) => activities.showErrorMessage);
  const hasTrips = useSelector(({ activities }: RootState) => activities.activityGroup.length > 0);
  const [isFilterSheetOpen, setOpenFilterSheet] = useState(false);
  const [isCalendarOpen, setOpenCalendar] = useState(false);
  const { setProcessing, checkForActivityData, isAnswered } = useHistoryFetches(() =>
    setOpenFilterSheet(false),
  );
  useActivityDataSync(checkForActivityData);

  useWithoutTabBar(isFilterSheetOpen);

  const header = (
    <ActivityHistoryHeader
      setOpenFilterSheet={setOpenFilterSheet}
      onPressAddActivity={() => navigation.navigate(ActivityStackPageNames.ActivitySelection)}
    />
  );
  // Memoised, since each new function would draw all rows anew.
  const openMap = useCallback(
    () => navigation.navigate(ActivityStackPageNames.ActivityMapPage),
    [navigation],
  );
  const { newActivityStartedText } = (route.params ?? {}) as ActivityHistoryParameters;

  return (
    <View style={[styles.fill, { backgroundColor: background.paper }]}>
      <HeaderBarHandler navigation={navigation} title={t('pagesNames.activities', 'Activities')} />
      <Divider />
      <HistoryLoader isAnswered={isAnswered} />
      <ConnectionStatusBanner pageName={PageNames.ActivityNavigator} />
      <View testID="mainView" style={styles.fill}>
        {hasFailed ? (
          <ActivityErrorState
            onClearAll={() => {
              dispatch(activityActionsV2.setActivityFilterIndex(0));
              setProcessing(true);
            }}
            onReload={() => setProcessing(true)}
          />
        ) : hasTrips ? (
          <ActivityHistoryList headerComponent={header} openMap={openMap} />
        ) : (
          <ActivityEmptyState headerComponent={header} isAnswered={isAnswered} />
        )}
      </View>
      <FabButton
        text={t('driverActivityPage.fabExtended', 'view map')}
        icon="map"
        accessibilityLabel="MapFabButtonView"
        onPress={() => {
          dispatch(activityActionsV2.setActivityDetails({}, false));
          openMap();
        }}
      />
      {isCalendarOpen && (
        <ActivityRangeCalendar
          onSaveClicked={() => {
            setOpenCalendar(false);
            dispatch(activityActionsV2.setActivityFilterIndex(activityFilterChoices.CUSTOM_RANGE));
            void getActivityGroupData();
            setProcessing(true);
          }}
          onCancelClicked={() => {
            setOpenCalendar(false);
            setOpenFilterSheet(true);
          }}
        />
      )}
      {isFilterSheetOpen && (
        <ActivityFilterSheet
          setOpenCalendar={setOpenCalendar}
          setOpenFilterSheet={setOpenFilterSheet}
          setProcessing={setProcessing}
        />
      )}
      <Snackbar
        testID="activityStarted"
        open={Boolean(newActivityStartedText)}
        message={newActivityStartedText ?? ''}
        closeButtonAvailable
        autoHideDuration={250}
        containerStyle={styles.snackbar}
        onClose={() => navigation.setParams({ newActivityStartedText: undefined })}
      />
    </View>
  );
}

/** Covers the page while the driver waits for it, and only while it is on view. */
function HistoryLoader({ isAnswered }: { isAnswered: boolean }) {
  const dispatch = useDispatch();
  const isOffline = useSelector(selectIsOffline);
  const isLoading = useSelector(({ activities }: RootState) => activities.showLoader);
  const visiblePage = useSelector(({ mainNavigation }: RootState) => mainNavigation.visiblePage);
  useEffect(() => {
    const { ActivityNavigator, DriverActivitiesModule } = PageNames;
    if (visiblePage === ActivityNavigator || visiblePage === DriverActivitiesModule) return;
    dispatch(activityActionsV2.setActivityLoader(false));
  }, [dispatch, visiblePage]);
  return <BriefLoader isLoading={isLoading} isExpected={!isAnswered && !isOffline} />;
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  snackbar: { bottom: 0 },
});
