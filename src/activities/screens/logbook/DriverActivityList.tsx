/*
 * Shows the driver's activities in sections with sticky headers, and a button that opens the map.
 * A pressed row goes out through the selectActivity prop and the new selection comes back from the
 * store as selectedId; one made elsewhere scrolls the list to its row. Positions are calculated:
 * drawn headers and rows report their heights, from which useCells builds one table for the list's
 * layout, the scrolling and the shadow under the stuck header.
 */
import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { ListItem } from 'component-kit/lists/ListItem';
import { ListItemChevron } from 'component-kit/lists/ListItemChevron';
import { useTheme } from 'component-kit/themes/useTheme';
import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import {
  type LayoutChangeEvent,
  Pressable,
  RefreshControl,
  SectionList,
  StyleSheet,
  View,
} from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { type ActivitySection, groupActivitiesByVehicle } from '@/activities/data/groupActivitiesByVehicle';
import { activityActions, activityLoadingStates } from '@/activities/state/activityActions';
import { activityActionThunks } from '@/activities/state/activityActionThunks';
import type { Activity } from '@/core/activity/Activity';
import { MapFabButton } from '@/core/map/MapFabButton';
import { PageIds } from '@/core/pages/PageIds';
import { PageNames } from '@/core/pages/PageNames';
import { useTimeZone } from '@/core/store/selectors';
import type { AppDispatch, AppThunk, RootState } from '@/core/store/storeTypes';
import { closeDatePicker } from '../map/activityMapHelper';
import { ActivityLine, VehicleLine } from './activityLines';

/** Keeps a row that the list scrolls to clear of the header at the top. */
const belowHeader = 43;

export const openMapPage = () =>
  activityActions.setVisiblePageId(PageIds.DriverActivityMapview, PageNames.DriverActivityMapview);

/**
 * Selects the chosen range once more, which loads its activities again. The range is read when the
 * thunk runs, so a pull to refresh uses the days chosen at that moment.
 */
const reload = (): AppThunk<Promise<void>> => (dispatch, getState) =>
  dispatch(
    activityActionThunks.selectActivityDateRange(getState().activityReducer.selectedActivityDateRange),
  );

/** The activities of the chosen days by vehicle and day, newest first. The selected one is highlighted. */
export function DriverActivityList({ selectActivity }: { selectActivity: (activity?: Activity) => void }) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const { surface } = useTheme().colors.tokens;
  const activities = useSelector(({ activityReducer }: RootState) => activityReducer.activityData);
  const selectedId = useSelector(({ activityReducer }: RootState) => activityReducer.selectedActivity?.id);
  const timeZone = useTimeZone();
  const isLoading = useReloads();
  const sections = useMemo(() => groupActivitiesByVehicle(activities, timeZone), [activities, timeZone]);
  // A lone section with vehicle id -1 gets no header. An empty list gives true, as undefined is
  // not -1, but has no section to draw a header for.
  const hasHeaders = sections.length > 1 || sections[0]?.vehicle.id !== -1;
  const { cells, measure } = useCells(sections, hasHeaders);
  const [isNearTop, setNearTop] = useState(true);
  const [stuckSection, setStuckSection] = useState<number>();

  const list = useRef<SectionList<Activity, ActivitySection>>(null);
  // Tells a tap in this list from a selection made elsewhere: a tapped row is already in view and
  // must not scroll.
  const tappedId = useRef<number>(undefined);
  // An effect event sees the latest cells without being a dependency. Otherwise a newly measured
  // height or a refreshed activity would scroll the list again under an unchanged selection.
  const scrollToRow = useEffectEvent((id: number) => {
    const row = cells.find(({ activity }) => activity?.id === id);
    if (row) list.current?.getScrollResponder()?.scrollTo({ y: row.offset - belowHeader, animated: true });
  });
  useEffect(() => {
    if (selectedId !== undefined && selectedId !== tappedId.current) scrollToRow(selectedId);
    // Forgotten after one change, so that the same activity chosen later on the map does scroll.
    tappedId.current = undefined;
  }, [selectedId]);

  return (
    <Pressable
      testID="sectionListContainer"
      accessible={false}
      tabIndex={-1}
      style={styles.container}
      onPress={() => dispatch(closeDatePicker())}
    >
      <SectionList<Activity, ActivitySection>
        ref={list}
        testID="activityList"
        sections={sections}
        extraData={selectedId}
        keyExtractor={({ id }) => String(id)}
        stickySectionHeadersEnabled
        getItemLayout={(_, index) => ({ length: 0, offset: 0, ...cells[index], index })}
        contentContainerStyle={styles.content}
        refreshControl={
          <RefreshControl refreshing={isLoading} size="large" onRefresh={() => dispatch(reload())} />
        }
        scrollEventThrottle={32}
        onScroll={({ nativeEvent: { contentOffset } }) => {
          const { y } = contentOffset;
          setNearTop(y < 5);
          // The last cell that starts at or above y names the stuck section. A footer without
          // height shares its offset with the next header, and the later one wins: after a section
          // of one row, y = 121 (27.5 + 93.5) already gives the second section. Below 1 there is
          // no shadow.
          setStuckSection(y < 1 ? undefined : cells.findLast(({ offset }) => offset <= y)?.section);
          dispatch(closeDatePicker());
        }}
        renderSectionHeader={({ section: { key, vehicle, data } }) =>
          hasHeaders ? (
            <View
              testID="driverListSectionHeader"
              style={[{ backgroundColor: surface.alternate }, key === stuckSection && styles.shadow]}
              onLayout={measure('header')}
            >
              <Divider />
              <VehicleLine plate={`${vehicle.licensePlate ?? ''}  `} activity={data[0]} />
            </View>
          ) : null
        }
        renderItem={({ item, index, section }) => (
          <View onLayout={measure('row')}>
            <ListItem
              testID="activityRow"
              selected={item.id === selectedId}
              aria-current={item.id === selectedId}
              onPress={() => {
                // Set before the selection changes, because the effect on selectedId compares with
                // it.
                tappedId.current = item.id;
                selectActivity(item.id === selectedId ? undefined : item);
              }}
            >
              <ActivityLine activity={item} marksNoPlace />
              <ListItemChevron />
            </ListItem>
            <View style={styles.separator}>{index < section.data.length - 1 && <Divider />}</View>
          </View>
        )}
        ListEmptyComponent={
          isLoading ? undefined : (
            <Typography style={styles.empty}>
              {t('driverActivityList.no_items_text', 'No activities found.')}
            </Typography>
          )
        }
      />
      <MapFabButton
        variant={isNearTop ? 'extended' : 'round'}
        icon="map"
        text={t('driverActivityPage.fabExtended', 'view map')}
        onPress={() => dispatch(openMapPage())}
      />
    </Pressable>
  );
}

/** Loads the list at first and whenever another activity has begun. Gives whether it is loading. */
function useReloads(): boolean {
  const dispatch = useDispatch<AppDispatch>();
  // Not the record of the activity, which is replaced every minute: a reload would take the driver's selection away.
  const running = useSelector(
    ({ activityReducer: { currentActivity } }: RootState) =>
      `${currentActivity?.id} ${currentActivity?.endTime?.getTime()}`,
  );
  // biome-ignore lint/correctness/useExhaustiveDependencies: the effect runs when these change
  useEffect(() => void dispatch(reload()), [dispatch, running]);
  // Cleanup counts as loading too, so the text for an empty list is held back until it is over.
  const state = useSelector(({ activityReducer }: RootState) => activityReducer.loadingState);
  return state === activityLoadingStates.loading || state === activityLoadingStates.cleanup;
}

/**
 * One entry for each index of the list, which counts a header and a footer per section besides the
 * rows.
 */
interface Cell {
  offset: number;
  length: number;
  section: number;
  activity?: Activity;
}

/** The position of each header, row and footer, calculated from the heights of those that were drawn. */
function useCells(sections: readonly ActivitySection[], hasHeaders: boolean) {
  // Starting values until something is drawn. One height stands for all rows, so they have to be
  // equally high.
  const [heights, setHeights] = useState({ header: 27.5, row: 93.5 });
  const cells = useMemo(() => {
    const all: Cell[] = [];
    let offset = 0;
    for (const { key: section, data } of sections) {
      const add = (length: number, activity?: Activity) => {
        all.push({ offset, length, section, activity });
        offset += length;
      };
      // Added even without headers, at height 0: the list still counts its index, and leaving it
      // out would shift the later cells by one.
      add(hasHeaders ? heights.header : 0);
      for (const activity of data) add(heights.row, activity);
      // The footer takes an index but no space. Three rows and then one give the offsets 0, 27.5,
      // 121, 214.5, 308 and 308, 335.5, 429.
      add(0);
    }
    return all;
  }, [sections, hasHeaders, heights]);
  // Returning the known object makes React skip the update, so small differences between rows do
  // not recalculate the cells over and over. From 93.5, a row of 93.9 changes nothing, one of 95
  // does.
  const measure =
    (kind: keyof typeof heights) =>
    ({ nativeEvent: { layout } }: LayoutChangeEvent) =>
      setHeights((known) =>
        layout.height > 0 && Math.abs(layout.height - known[kind]) >= 1
          ? { ...known, [kind]: layout.height }
          : known,
      );
  return { cells, measure };
}

/**
 * The separator keeps its height of 1 under the last row of a section, where the divider is left
 * out, so that row is as high as the others.
 */
const styles = StyleSheet.create({
  container: { flex: 1, cursor: 'auto' },
  content: { paddingBottom: 80 },
  shadow: { boxShadow: '0 2px 4px rgba(0, 0, 0, 0.2)' },
  separator: { height: 1, marginHorizontal: 16 },
  empty: { margin: 32, textAlign: 'center' },
});
