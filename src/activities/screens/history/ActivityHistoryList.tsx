import { Divider } from 'component-kit/basics/Divider';
import type { ReactElement } from 'react';
import { SectionList, StyleSheet } from 'react-native';
import { useSelector } from 'react-redux';
import type { RootState } from '../../../core/store/RootState';
import type { TripActivity } from '../../history/ActivityTrip';
import { ActivityAssetSectionHeader } from './ActivityAssetSectionHeader';
import { ActivityListItem } from './ActivityListItem';

interface ActivityHistoryListProps {
  /** Scrolls with the activities. */
  headerComponent: ReactElement;
  /** Absent where there is no map. */
  openMap?: () => void;
}

/** The trips of the period, each with its vehicle and activities, newest first. */
export function ActivityHistoryList({ headerComponent, openMap }: ActivityHistoryListProps) {
  const trips = useSelector(({ activities }: RootState) => activities.activityGroup);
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

/** By its place: an activity is there twice, ids and all, when the answer to its first report was lost. */
const keyOf = (_: TripActivity, index: number) => String(index);

// The button over the end of the list hides nothing.
const styles = StyleSheet.create({ content: { paddingBottom: 64 } });
