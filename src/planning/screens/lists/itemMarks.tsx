import { Chip } from 'component-kit/basics/Chip';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { Avatar } from 'component-kit/indicators/Avatar';
import { Badge } from 'component-kit/indicators/Badge';
import { useTheme } from 'component-kit/themes/useTheme';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useTimeZone } from '@/core/store/selectors';
import type { RootState } from '@/core/store/storeTypes';
import { getY2KFormattedDate } from '@/core/utils/dateTimeUtils';
import type { PlaceTreeItem, TripTreeItem } from '@/planning/data/PlanningTree';
import { alphabetsForIcons, dateFormat, dateFormat2 } from '@/planning/data/planningConstants';
import { placesOfTrips } from '@/planning/rules/placesOfTrips';
import { PlanningLevels } from '@/planningstore/PlanningLevels';

const { chipFeature, icon } = placesOfTrips;

export function StatusChip({ isCompleted }: { isCompleted: boolean }) {
  return (
    <Chip
      testID="StatusChip"
      size={chipFeature.iconSize}
      icon={<Icon>{isCompleted ? icon.btnCompletedIcon : icon.btnStartIcon}</Icon>}
      label={isCompleted ? chipFeature.iconDoneLabel : chipFeature.iconLabel}
      color={isCompleted ? chipFeature.iconDoneColor : chipFeature.iconColour}
    />
  );
}

export function PlanUpdatedBadge({ planType, planId }: { planType: PlanningLevels; planId: number }) {
  const isUpdated = useSelector(({ planning: { updatedPlan } }: RootState) =>
    (planType === PlanningLevels.Trip ? updatedPlan.tripId : updatedPlan.placeId).includes(planId),
  );
  return isUpdated ? <Badge status="error" /> : null;
}

/** Added to the position of a place to get its letter: free places keep theirs when others leave the list. */
export const useLetterShift = (isPlaceOfTrips: boolean): number =>
  useSelector(({ planning }: RootState) => (isPlaceOfTrips ? 0 : planning.placeId.indexToShift));

export function PlaceLetter({ place, index }: { place: PlaceTreeItem; index: number }) {
  const shift = useLetterShift(place.ParentId !== undefined);
  return (
    <Avatar
      testID="placeLetter"
      size={28}
      title={alphabetsForIcons[index + shift] ?? ''}
      titleStyle={styles.letter}
      containerStyle={styles.circle}
    />
  );
}

interface PlannedActivityProps {
  place: PlaceTreeItem;
  hasChip: boolean;
  isCompleted: boolean;
}

/** The planned activity of a place, and how far the driver is with it. */
export function PlannedActivity({ place, hasChip, isCompleted }: PlannedActivityProps) {
  const t = useTranslate();
  const name = useSelector(({ planning }: RootState) => planning.activityNames[place.PlannedActionId ?? 0]);
  return (
    <View testID="rowContainerView" style={styles.activity}>
      <Typography variant="body2" testID="displayActivityTextForPlaceID" style={styles.activityName}>
        {name || t('driverActivity.unknown_activity', 'Unknown')}
      </Typography>
      {hasChip && <StatusChip isCompleted={isCompleted} />}
    </View>
  );
}

/** The planned beginning of the work, if the office has set one. */
export function PlanItemDateTime({ dataItem }: { dataItem: TripTreeItem | PlaceTreeItem }) {
  const { secondary } = useTheme().colors.palette.text;
  const timezone = useTimeZone();
  if (!dataItem.MinExecutionTime) return null;
  const isTrip = 'Places' in dataItem;
  return (
    <Typography
      variant="body2"
      testID={isTrip ? 'formattedDateID' : 'displayDateTimeID'}
      style={{ color: secondary }}
    >
      {getY2KFormattedDate(dataItem.MinExecutionTime, isTrip ? dateFormat : dateFormat2, timezone)}
    </Typography>
  );
}

const styles = StyleSheet.create({
  circle: { backgroundColor: '#000000' },
  letter: { color: '#ffffff', fontSize: 16 },
  activity: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 8, maxWidth: '100%' },
  activityName: { flexShrink: 1, minWidth: 0 },
});
