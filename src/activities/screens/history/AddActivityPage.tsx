import { StackActions, useFocusEffect } from '@react-navigation/native';
import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { CircularProgress } from 'component-kit/indicators/CircularProgress';
import { Alert } from 'component-kit/layout/Alert';
import { useTheme } from 'component-kit/themes/useTheme';
import { useCallback, useEffect, useEffectEvent, useRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { startActivity } from '@/activities/history/data/startActivity';
import {
  type ActivityDefinition,
  useActivityDefinitionsV3,
} from '@/activities/history/useActivityDefinitionsV3';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { HeaderBarHandler } from '@/core/pages/HeaderBarHandler';
import type { PageProps } from '@/core/pages/pageRegistry';
import { usePageFocus } from '@/core/pages/usePageFocus';
import type { RootState } from '@/core/store/storeTypes';
import { ActivityChoiceRow } from './ActivityChoiceRow';
import type { ActivityHistoryParameters } from './ActivityHistoryPage';
import { ActivityStackPageNames } from './ActivityStackPageNames';
import { CentredNotice } from './historyNotices';

/** The page on which a driver of the fleet platform starts an activity. It closes when the vehicle drives. */
export function AddActivityPage({ navigation }: Pick<PageProps, 'navigation'>) {
  const t = useTranslate();
  const { background } = useTheme().colors.palette;
  const assetId = useSelector(
    ({ linkVehicleReducer: { selectedVehicle } }: RootState) => (selectedVehicle || undefined)?.assetId,
  );
  const isStarted = useRef(false);
  const goToHistory = (parameters?: ActivityHistoryParameters) =>
    navigation.dispatch(StackActions.popTo(ActivityStackPageNames.ActivityHistory, parameters));
  useWayOutWhileDriving(() => goToHistory());

  const start = async (definition: ActivityDefinition) => {
    // A second tap can come before the page has closed.
    if (!assetId || isStarted.current) return;
    isStarted.current = true;
    await startActivity(definition, { assetId });
    const { activityName } = definition;
    goToHistory({
      newActivityStartedText: t('activitySelection.activityStarted', '{{activityName}} started', {
        activityName,
      }),
    });
  };
  return (
    <View style={[styles.page, { backgroundColor: background.paper }]}>
      <HeaderBarHandler
        navigation={navigation}
        title={t('activitySelection.addActivity', 'Add activity')}
        isNested
        overruleDefaultGoBack
        onGoBack={() => goToHistory()}
      />
      <Divider />
      <Definitions onPress={start} />
    </View>
  );
}

function Definitions({ onPress }: { onPress: (definition: ActivityDefinition) => void }) {
  const t = useTranslate();
  const isConnected = useSelector(({ device }: RootState) => device.isConnected !== false);
  const { data = [], isPending, isError, refetch } = useActivityDefinitionsV3();
  useRefreshOnFocus(refetch);

  if (data.length > 0) {
    return (
      <ScrollView contentContainerStyle={styles.list}>
        {data.map((definition) => (
          <ActivityChoiceRow
            key={definition.activityDefinitionId}
            name={definition.activityName}
            accessibilityLabel={`Activity ${definition.activityName}`}
            onPress={() => onPress(definition)}
          />
        ))}
      </ScrollView>
    );
  }
  if (isPending && isConnected) {
    return (
      <View style={styles.centre}>
        <CircularProgress testID="ActivitySelectionLoader" />
      </View>
    );
  }
  if (isError) {
    return (
      <Alert
        type="error"
        containerStyle={styles.alert}
        message={t('activitySelection.errorTitle', 'An error occurred while loading. Please try again.')}
        action={t('activitySelection.reload', 'Reload')}
        closeAlert={false}
        onAction={refetch}
      />
    );
  }
  return (
    <>
      {isPending && (
        <Alert
          type="warning"
          containerStyle={styles.alert}
          message={t('activity.selection.alert.no.network', 'Waiting for network connection.')}
        />
      )}
      <CentredNotice testID="emptyStateView" icon="watch-later" color="info">
        <Typography testID="emptyStateDescription">
          {t('activitySelection.noActivitiesFound', 'No activities found.')}
        </Typography>
      </CentredNotice>
    </>
  );
}

/** Leaves the page when the vehicle drives off or is not the driver's any more. */
function useWayOutWhileDriving(leave: () => void): void {
  const isFocused = usePageFocus();
  const isAllowed = useSelector(
    ({ activities, driveStateEvents, linkVehicleReducer: { selectedVehicle } }: RootState) =>
      Boolean((selectedVehicle || undefined)?.assetId) &&
      driveStateEvents.isActivitySelectionEnabled &&
      activities.enableDriverActivitySelection,
  );
  const leaveWithNote = useEffectEvent(() => {
    logger.info(
      LogFeatures.ACTIVITIESV2,
      'ActivitySelection | Enter rolling/driving => return to history page.',
    );
    leave();
  });
  useEffect(() => {
    if (isFocused && !isAllowed) leaveWithNote();
  }, [isFocused, isAllowed]);
}

/** Calls `refresh` each time the driver comes back to the page, but not when the page first opens. */
export function useRefreshOnFocus(refresh: () => void): void {
  const isFirst = useRef(true);
  useFocusEffect(
    useCallback(() => {
      if (!isFirst.current) refresh();
      isFirst.current = false;
    }, [refresh]),
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  list: { padding: 16 },
  centre: { flex: 1, justifyContent: 'center' },
  alert: { margin: 16 },
});
