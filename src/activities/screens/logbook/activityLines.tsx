import { Chip } from 'component-kit/basics/Chip';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { isRightToLeft } from 'component-kit/layout/isRightToLeft';
import { ListItemAsset } from 'component-kit/lists/ListItemAsset';
import { useTheme } from 'component-kit/themes/useTheme';
import { dateHelper } from 'component-kit/utils/dateHelper';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { Activity } from '@/core/activity/Activity';
import { useTimeZone } from '@/core/store/selectors';
import type { RootState } from '@/core/store/storeTypes';

interface VehicleLineProps {
  /** The licence plate, with the blanks that are to follow it. */
  plate: string;
  activity: Activity | undefined;
}

/** The vehicle and the day, above the activities that took place on them. */
export function VehicleLine({ plate, activity }: VehicleLineProps) {
  const { text } = useTheme().colors.palette;
  const timeZone = useTimeZone();
  const day = activity?.startDateString(timeZone) ?? '';
  return (
    <View style={styles.vehicle}>
      <Icon size={18} color={text.secondary}>
        local-shipping
      </Icon>
      <Typography variant="body2" numberOfLines={1} style={[styles.shrinks, { color: text.secondary }]}>
        {/* Isolated by control characters: the letters of the plate would otherwise turn an Arabic date around. */}
        {isRightToLeft() ? `${plate}(\u2067${day}\u2069)` : `${plate}(${day})`}
      </Typography>
    </View>
  );
}

/** The name, times and duration of an activity. A question mark means that its place is unknown. */
export function ActivityLine({ activity, marksNoPlace }: { activity: Activity; marksNoPlace?: boolean }) {
  const t = useTranslate();
  const theme = useTheme();
  const timeZone = useTimeZone();
  const isCurrent = useSelector(
    ({ activityReducer }: RootState) => activityReducer.currentActivity?.id === activity.id,
  );
  // The phone's clock may have been set back since the activity began.
  const now = new Date(Math.max(Date.now(), Number(activity.startTime)));
  const title = `${activity.getName(t)}${marksNoPlace && !activity.latitude ? ' (?)' : ''}`;
  return (
    <ListItemAsset
      style={styles.fill}
      // One line, so that all rows have the same height, from which the list calculates their positions.
      title={
        <Typography numberOfLines={1} style={[styles.shrinks, theme.ListItemAsset.titleStyle(theme)]}>
          {title}
        </Typography>
      }
      subtitle={`${activity.startTimeString(timeZone)} - ${activity.endTimeString(dateHelper.getTimeStringHHMM(now, timeZone), timeZone)}`}
      subtitleNumberOfLines={1}
      tag={
        <Chip
          size="small"
          label={activity.durationString()}
          color={isCurrent ? 'warning' : 'success'}
          icon={isCurrent ? <Icon>play-circle-outline</Icon> : undefined}
        />
      }
    />
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  shrinks: { flexShrink: 1 },
  vehicle: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 36, paddingHorizontal: 16 },
});
