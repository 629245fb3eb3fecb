import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { useTheme } from 'component-kit/themes/useTheme';
import { formatDateTime } from 'component-kit/utils/formatDateTime';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { RootState } from '../../../core/store/RootState';
import type { ActivityTrip } from '../../history/ActivityTrip';
import { getAssetName } from '../../history/knownPlaces';

interface ActivityAssetSectionHeaderProps extends Pick<ActivityTrip, 'assetId' | 'assetName'> {
  activityEndDate: ActivityTrip['endDate'];
}

/** Names the vehicle of a trip, and the day on which the trip ended. */
export function ActivityAssetSectionHeader({
  assetId,
  assetName,
  activityEndDate,
}: ActivityAssetSectionHeaderProps) {
  const t = useTranslate();
  const { surface, text } = useTheme().colors.tokens;
  const timeZone = useSelector(({ config }: RootState) => config.user.timezone);
  return (
    <View testID="activitySectionHeaderView" style={[styles.row, { backgroundColor: surface.alternate }]}>
      <View testID="assetView" style={styles.asset}>
        <Icon testID="assetIcon" type="icomoon" size={18}>
          truck-and-car
        </Icon>
        <Typography testID="assetName" variant="body2" numberOfLines={1} style={styles.name}>
          {assetName || getAssetName(assetId)}
        </Typography>
      </View>
      <View testID="activityDateView" style={styles.date}>
        <Typography testID="dateTxtID" variant="body2" numberOfLines={1} style={{ color: text.secondary }}>
          {activityEndDate
            ? formatDateTime(activityEndDate, 'DD MMM', timeZone)
            : t('activity2point0.history.Today', 'Today')}
        </Typography>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 36, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 16 },
  asset: { flex: 7, flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { flexShrink: 1 },
  date: { flex: 3, alignItems: 'flex-end' },
});
