import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { useTheme } from 'component-kit/themes/useTheme';
import { formatDateTime } from 'component-kit/utils/formatDateTime';
import type { ReactElement } from 'react';
import { SectionList, StyleSheet, View } from 'react-native';
import type { ActivityTrip, TripActivity } from '@/activities/history/ActivityTrip';
import { getAssetName } from '@/activities/history/knownPlaces';
import { useSelectorOnView } from '@/core/pages/usePageFocus';
import { useTimeZone } from '@/core/store/selectors';
import { ActivityListItem } from './ActivityListItem';

interface ActivityHistoryListProps {
  /** Scrolls with the activities. */
  headerComponent: ReactElement;
  openMap: () => void;
}

/** The trips of the period, each with its vehicle and activities, newest first. */
export function ActivityHistoryList({ headerComponent, openMap }: ActivityHistoryListProps) {
  const trips = useSelectorOnView(({ activities }) => activities.activityGroup);
  return (
    <SectionList
      testID="AnimatedSectionList"
      sections={trips}
      keyExtractor={keyOf}
      ListHeaderComponent={headerComponent}
      renderSectionHeader={({ section: { assetId, assetName, endDate } }) => (
        <ActivityAssetSectionHeader assetId={assetId} assetName={assetName} activityEndDate={endDate} />
      )}
      renderItem={({ item, section }) => (
        <ActivityListItem item={item} endDate={section.endDate} onPress={openMap} />
      )}
      ItemSeparatorComponent={Divider}
      stickySectionHeadersEnabled
      initialNumToRender={8}
      maxToRenderPerBatch={4}
      showsVerticalScrollIndicator={false}
      bounces={false}
      contentContainerStyle={styles.content}
    />
  );
}

/**
 * The index as the key: an activity can be in the list twice, with the same ids, when the answer to its first report
 * was lost.
 */
const keyOf = (_: TripActivity, index: number) => String(index);

interface ActivityAssetSectionHeaderProps extends Pick<ActivityTrip, 'assetId' | 'assetName'> {
  activityEndDate: ActivityTrip['endDate'];
}

/** Shows the vehicle of a trip, and the day on which the trip ended. */
function ActivityAssetSectionHeader({
  assetId,
  assetName,
  activityEndDate,
}: ActivityAssetSectionHeaderProps) {
  const t = useTranslate();
  const { surface } = useTheme().colors.tokens;
  const timeZone = useTimeZone();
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
        <Typography testID="dateTxtID" variant="body2" numberOfLines={1}>
          {activityEndDate
            ? formatDateTime(activityEndDate, 'DD MMM', timeZone)
            : t('activity2point0.history.Today', 'Today')}
        </Typography>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  content: { paddingBottom: 64 },
  row: { minHeight: 36, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 16 },
  asset: { flex: 7, flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { flexShrink: 1 },
  date: { flex: 3, alignItems: 'flex-end' },
});
