import { Button } from 'component-kit/basics/Button';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { useTheme } from 'component-kit/themes/useTheme';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { RootState } from '../../../core/store/RootState';
import { ActivityTimelineHeader } from './ActivityTimelineHeader';
import { DriveStateAlerts } from './DriveStateAlerts';
import { VehicleAlertCard } from './VehicleAlertCard';

interface ActivityHistoryHeaderProps {
  setOpenFilterSheet: (isOpen: boolean) => void;
  onPressAddActivity: () => void;
}

/** What stands above the activities, or above the word that there are none. */
export function ActivityHistoryHeader({
  setOpenFilterSheet,
  onPressAddActivity,
}: ActivityHistoryHeaderProps) {
  const t = useTranslate();
  const { icon } = useTheme().colors.tokens;
  const mayChoose = useSelector(({ activities, linkVehicleReducer: { selectedVehicle } }: RootState) =>
    Boolean((selectedVehicle || undefined)?.assetId && activities.enableDriverActivitySelection),
  );
  const isStanding = useSelector(
    ({ driveStateEvents }: RootState) => driveStateEvents.isActivitySelectionEnabled,
  );
  return (
    <View style={styles.header}>
      <ActivityTimelineHeader setOpenFilterSheet={setOpenFilterSheet} />
      {mayChoose && (
        <Button
          testID="AddActivityButtonView"
          containerStyle={styles.button}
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

const styles = StyleSheet.create({ header: { padding: 16 }, button: { marginTop: 16 } });
