import { Typography } from 'component-kit/basics/Typography';
import type { Translate } from 'component-kit/i18n/TranslateContext';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { ListItemAdvanced } from 'component-kit/lists/ListItemAdvanced';
import { useTheme } from 'component-kit/themes/useTheme';
import { formatDateTime } from 'component-kit/utils/formatDateTime';
import { memo } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { ActivityTrip, TripActivity } from '@/activities/history/ActivityTrip';
import { getDistanceFromMileage } from '@/activities/history/activityDistance';
import { getActivityName, isDrivingState } from '@/activities/history/activityNames';
import { formattedTime, isSameDate } from '@/activities/history/historyDates';
import { findAddress } from '@/activities/history/knownPlaces';
import { activityActionsV2 } from '@/activities/state/activityActionsV2';
import { useIsTablet, useTimeZone } from '@/core/store/selectors';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { ActivityTypeIcon } from './ActivityTypeIcon';

interface ActivityListItemProps {
  item: TripActivity;
  /** When the trip of the activity ended. */
  endDate: ActivityTrip['endDate'];
  /** Opens the activity on the map. */
  onPress: () => void;
}

export const ActivityListItem = memo(function ActivityListItem({
  item,
  endDate,
  onPress,
}: ActivityListItemProps) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const { text, surface } = useTheme().colors.tokens;
  const isTablet = useIsTablet();
  const timeZone = useTimeZone();
  const address = useSelector(
    ({ activities }: RootState) => findAddress(activities.address, item.startPosition)?.address,
  );
  const leadsOn = Boolean(item.startPosition);
  const span = formattedTime(item, timeZone, t);
  const secondary = { color: text.secondary };

  const row = (
    <ListItemAdvanced
      leftComponent={<ActivityTypeIcon item={item.activityType} />}
      title={titleOf(item, t)}
      subtitle={
        !isDrivingState(item.activityType) && (
          <Typography testID="addressTxtID" variant="body2" numberOfLines={1} style={secondary}>
            {address || t('activity2point0.ActivityListItem.noAddressText', 'No Address')}
          </Typography>
        )
      }
      infoBlock={
        <Typography variant="body2" numberOfLines={1} style={secondary}>
          {isSameDate(item.startTime, endDate)
            ? span
            : `${formatDateTime(item.startTime, 'DD MMM', timeZone)}, ${span}`}
        </Typography>
      }
      showChevron={leadsOn}
    />
  );
  const name = `rowItemID_${item.id ?? item.activityId}`;
  return (
    <Pressable
      testID={name}
      role={leadsOn ? 'button' : undefined}
      disabled={!leadsOn}
      onPress={() => {
        dispatch(activityActionsV2.setActivityDetails(item, true));
        onPress();
      }}
      style={({ pressed }) => [isTablet && styles.inset, pressed && { backgroundColor: surface.state.hover }]}
    >
      {row}
    </Pressable>
  );
});

/** The name of the activity, with the distance of a finished drive. */
function titleOf(item: TripActivity, t: Translate): string {
  const name = getActivityName(item, t);
  if (!isDrivingState(item.activityType) || !item.endTime) return name;
  const distance = getDistanceFromMileage(item.startMileage, item.endMileage);
  return distance >= 0 ? `${name} - ${distance} km` : name;
}

const styles = StyleSheet.create({ inset: { marginHorizontal: 8 } });
