import { Button } from 'component-kit/basics/Button';
import { IconButton } from 'component-kit/basics/IconButton';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { useTheme } from 'component-kit/themes/useTheme';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getFilterRangeDisplayName } from '@/activities/history/activityFilterChoices';
import { useActivityDefinitionsV3 } from '@/activities/history/useActivityDefinitionsV3';
import { useIsTablet } from '@/core/store/selectors';
import type { RootState } from '@/core/store/storeTypes';
import { DriveStateAlerts } from './DriveStateAlerts';
import { VehicleAlertCard } from './VehicleAlertCard';

interface ActivityHistoryHeaderProps {
  setOpenFilterSheet: (isOpen: boolean) => void;
  onPressAddActivity: () => void;
}

/** The header above the activities, or above the notice that there are none. */
export function ActivityHistoryHeader({
  setOpenFilterSheet,
  onPressAddActivity,
}: ActivityHistoryHeaderProps) {
  const t = useTranslate();
  const { icon } = useTheme().colors.tokens;
  const mayChoose = useSelector(({ activities, linkVehicleReducer: { selectedVehicle } }: RootState) =>
    Boolean((selectedVehicle || undefined)?.assetId && activities.enableDriverActivitySelection),
  );
  // Fetches the kinds of activity early, while there is a network: the driver may first need them in a dead spot.
  useActivityDefinitionsV3(mayChoose);
  const isTablet = useIsTablet();
  const isStanding = useSelector(
    ({ driveStateEvents }: RootState) => driveStateEvents.isActivitySelectionEnabled,
  );
  return (
    <View style={styles.header}>
      <ActivityTimelineHeader setOpenFilterSheet={setOpenFilterSheet} />
      {mayChoose && (
        <Button
          testID="AddActivityButtonView"
          containerStyle={[styles.button, isTablet && styles.asWideAsLabel]}
          style={styles.buttonBody}
          startIcon={<Icon color={isStanding ? icon.contrast : icon.disabled}>add</Icon>}
          disabled={!isStanding}
          onPress={onPressAddActivity}
        >
          {t('driverActivityPage.addActivity', 'Add activity')}
        </Button>
      )}
      <VehicleAlertCard />
      <DriveStateAlerts />
    </View>
  );
}

/** Shows the chosen period, and opens the choice of another. */
function ActivityTimelineHeader({ setOpenFilterSheet }: { setOpenFilterSheet: (isOpen: boolean) => void }) {
  const t = useTranslate();
  const { text } = useTheme().colors.tokens;
  const filterIndex = useSelector(({ activities }: RootState) => activities.filterIndex);
  const customRange = useSelector(({ activities }: RootState) => activities.filterCustomRange);
  return (
    <View testID="ActivityListHeader" style={styles.row}>
      <View style={styles.texts}>
        <Typography variant="h6" testID="Timeline">
          {t('activity2point0.timeline', 'Timeline')}
        </Typography>
        <Typography variant="body2" testID="HrsText" style={{ color: text.secondary }}>
          {getFilterRangeDisplayName(t, filterIndex, customRange)}
        </Typography>
      </View>
      <IconButton testID="filterButton" onPress={() => setOpenFilterSheet(true)}>
        <Icon>filter-list</Icon>
      </IconButton>
    </View>
  );
}

const styles = StyleSheet.create({
  header: { padding: 16 },
  button: { marginTop: 16 },
  asWideAsLabel: { alignSelf: 'flex-start' },
  buttonBody: { minHeight: 44 },
  row: { flexDirection: 'row', alignItems: 'center' },
  texts: { flex: 1 },
});
