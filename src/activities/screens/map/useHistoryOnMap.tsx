import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useTheme } from 'component-kit/themes/useTheme';
import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import type { TripLocation } from '@/activities/history/ActivityTrip';
import { getActivityName } from '@/activities/history/activityNames';
import { isPositionValid } from '@/activities/history/data/getAddress';
import { getLocationDataByDateRange } from '@/activities/history/getActivityWithStatus';
import { getNonCommonArrayData } from '@/activities/history/mapHelpers';
import { pinAnchor } from '@/core/map/kitMarkers';
import { useSelectorOnView } from '@/core/pages/usePageFocus';
import type { RootState } from '@/core/store/storeTypes';
import type { MapLine, MapMarker, MapPosition } from '@/platform/map/mapTypes';
import { ActivityMarker, DirectionMark } from './ActivityMarker';
import { isDrive, keyOf, middleOf, periodFilter, placeOf, routeOf, type Selection } from './drivenRoutes';

/** The order in which the elements of the activity maps cover each other. */
export const zIndexesForActivityMap = {
  routeLine: 1,
  directionMarker: 2,
  clusterMarker: 3,
  activityMarker: 4,
  currentActivityMarker: 5,
  selectedMarker: 6,
} as const;

type OnPress = (activity: Selection) => void;

export function useHistory() {
  return {
    trips: useSelectorOnView(({ activities }) => activities.activityGroup),
    positions: useSelectorOnView(({ activities }) => activities.tripsLocations),
    selected: useSelectorOnView(({ activities }) => activities.activityDetails),
  };
}

/** The markers of the history: a pin for each stop, the vehicle while it drives, and a direction mark on each route. */
export function useHistoryMarkers(onPressActivity: OnPress, onPressDirection: OnPress): MapMarker[] {
  const t = useTranslate();
  const { border } = useTheme().colors.tokens;
  const { trips, positions, selected } = useHistory();
  const vehicle = useMemo(() => positions.find(isPositionValid), [positions]);

  return useMemo(() => {
    const markers: MapMarker[] = [];
    const isSelected = (activity: Selection) => keyOf(activity) === keyOf(selected);
    const addPin = (activity: Selection, position: MapPosition | undefined, own: Partial<MapMarker>) => {
      if (!position) return;
      const isLarge = activity === selected && !isDrive(activity);
      const heading = isDrive(activity) ? (vehicle?.heading ?? -1) : -1;
      markers.push({
        id: 'selected',
        position,
        content: <ActivityMarker activity={activity} selected={isLarge} heading={heading} />,
        ...(isDrive(activity) ? { anchor: 'top', offset: [0, -26] } : pinAnchor(isLarge)),
        accessibilityLabel: getActivityName(activity, t),
        onPress: () => onPressActivity(activity),
        ...own,
      });
    };
    const spotOf = ({ latitude, longitude }: Selection) => `${latitude} ${longitude}`;
    const taken = new Set(trips.flatMap(({ data }) => data.map(spotOf)));

    for (const [tripIndex, { data, endDate }] of trips.entries()) {
      for (const [index, activity] of data.entries()) {
        // With the index, since an activity may be there twice. Counted from the oldest, so that a new activity changes
        // no other id.
        const id = `${keyOf(activity)} ${trips.length - tripIndex} ${data.length - index}`;
        const own = { id, testID: 'activityMarker', zIndex: zIndexesForActivityMap.activityMarker };
        if (isDrive(activity) ? !activity.endTime : !isSelected(activity)) {
          addPin(activity, isDrive(activity) ? vehicle : placeOf(activity), { ...own, isClustered: true });
        }
        const middle = middleOf(activity.coordinates ?? []);
        if (!middle || taken.has(spotOf(middle))) continue;
        const restingColor = endDate ? border.secondary.default : border.info;
        const color = isSelected(activity) ? border.primary.active : restingColor;
        markers.push({
          ...own,
          id: `direction ${id}`,
          position: middle,
          content: <DirectionMark heading={middle.heading} color={color} />,
          zIndex: zIndexesForActivityMap.directionMarker,
          givesWay: !isSelected(activity),
          accessibilityLabel: getActivityName(activity, t),
          onPress: () => onPressDirection(activity),
        });
      }
    }
    if (!isDrive(selected)) {
      const zIndex = zIndexesForActivityMap.selectedMarker;
      addPin(selected, placeOf(selected), { testID: 'activityMarkerReference', zIndex });
    }
    return markers;
  }, [trips, vehicle, selected, border, t, onPressActivity, onPressDirection]);
}

/**
 * The lines of the routes in the chosen period. The newest trip is highlighted while it is open, or with
 * `showsNewestTrip`.
 */
export function useHistoryLines(showsNewestTrip: boolean, onPress: MapLine['onPress']): MapLine[] {
  const { tokens, palette } = useTheme().colors;
  const { trips, positions, selected } = useHistory();
  const filterIndex = useSelector(({ activities }: RootState) => activities.filterIndex);
  const customRange = useSelector(({ activities }: RootState) => activities.filterCustomRange);

  return useMemo(() => {
    const inPeriod = periodFilter(filterIndex, customRange);
    const [newest] = trips;
    const currentTrip =
      newest && (showsNewestTrip || !newest.endDate)
        ? inPeriod(getLocationDataByDateRange(positions, newest.startDate, newest.endDate, newest.assetId))
        : [];
    const selectedRoute = inPeriod(routeOf(selected, trips));
    const routes = trips.map(({ data }) => data.map(({ coordinates = [] }) => inPeriod(coordinates)));
    const others = routes.flatMap((ofTrip, index) =>
      ofTrip.map((route) =>
        route.length > 0
          ? getNonCommonArrayData(route, selectedRoute, index === 0 ? currentTrip : [])
          : route,
      ),
    );
    const { border } = tokens;
    const looks: [paths: (readonly TripLocation[])[], color: string, width: number][] = [
      [routes.flat(), border.contrast, 6],
      [others, border.secondary.default, 3],
      [[currentTrip], palette.secondary.main, 2],
      [[selectedRoute], border.primary.active, 3],
    ];
    return looks
      .map(([paths, color, width], index) => ({
        paths: paths.filter((path) => path.length > 0),
        color,
        width,
        zIndex: zIndexesForActivityMap.routeLine + index,
        onPress,
      }))
      .filter(({ paths }) => paths.length > 0);
  }, [trips, positions, selected, filterIndex, customRange, showsNewestTrip, tokens, palette, onPress]);
}
