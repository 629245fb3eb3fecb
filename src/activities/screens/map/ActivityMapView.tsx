import { useTheme } from 'component-kit/themes/useTheme';
import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { isPositionValid } from '@/activities/history/data/getAddress';
import { isNotNull } from '@/activities/history/mapHelpers';
import { activityActionsV2 } from '@/activities/state/activityActionsV2';
import { configActions } from '@/core/configuration/state/configActions';
import { AppMap } from '@/core/map/AppMap';
import { useKitClusters } from '@/core/map/kitMarkers';
import { animateToRegion } from '@/core/map/mapRegions';
import { usePageFocus } from '@/core/pages/usePageFocus';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import type { EdgePadding, MapHandle, MapPosition, MapRegion } from '@/platform/map/mapTypes';
import { onPressCluster, setDriverMoved } from './activityMapHelper';
import {
  findDriveAt,
  getActivityRegion,
  isDrive,
  keyOf,
  regionOfDrive,
  regionOfHistory,
  type Selection,
} from './drivenRoutes';
import { useHistory, useHistoryLines, useHistoryMarkers } from './useHistoryOnMap';

interface ActivityMapViewProps {
  /** Fits the map to the whole history, now and whenever the page comes back on view. */
  recenterMap?: boolean;
  mapPadding?: EdgePadding;
}

/** The map with the history of a fleet driver. An activity that the driver presses is selected. */
export function ActivityMapView({ recenterMap = false, mapPadding }: ActivityMapViewProps) {
  const dispatch = useDispatch<AppDispatch>();
  const { border } = useTheme().colors.tokens;
  const { trips, positions, selected } = useHistory();
  const map = useRef<MapHandle>(null);
  const [initialRegion] = useState(() => regionOfHistory(trips, positions));
  const [hasPressedMarker, setPressedMarker] = useState(false);
  /** The activity to which the map has just moved. */
  const centredKey = useRef<string>(undefined);

  const moveTo = useCallback(
    (region: MapRegion) => {
      // An activity that began without reception has the position 0, 0.
      if (isPositionValid(region)) animateToRegion(region, map.current, dispatch);
    },
    [dispatch],
  );
  useEffect(() => {
    const isStop = isNotNull(selected) && !isDrive(selected);
    const goesToStop = isStop && centredKey.current !== keyOf(selected);
    centredKey.current = goesToStop ? keyOf(selected) : undefined;
    if (isDrive(selected)) moveTo(regionOfDrive(selected, trips));
    else if (goesToStop) moveTo(getActivityRegion(selected));
  }, [selected, trips, moveTo]);

  const isRecentred = usePageFocus() && recenterMap;
  const showAll = useEffectEvent(() => moveTo(regionOfHistory(trips, positions)));
  useEffect(() => {
    if (isRecentred) showAll();
  }, [isRecentred]);

  const select = useCallback(
    (activity: Selection) => dispatch(activityActionsV2.setActivityDetails(activity, true)),
    [dispatch],
  );
  const pressActivity = useCallback(
    (activity: Selection) => {
      setPressedMarker(true);
      centredKey.current = keyOf(activity);
      select(activity);
      moveTo(getActivityRegion(activity));
    },
    [select, moveTo],
  );
  const pressRoute = useCallback(
    (position: MapPosition) => {
      const drive = findDriveAt(position, trips, positions);
      if (drive) select(drive);
    },
    [select, trips, positions],
  );
  const markers = useHistoryMarkers(pressActivity, select);
  const lines = useHistoryLines(hasPressedMarker, pressRoute);
  const isUserDraggingMap = useSelector(({ config }: RootState) => config.map.isUserDraggingMap);
  const clusters = useKitClusters((cluster) => {
    dispatch(activityActionsV2.setActivityDetails({}, false));
    onPressCluster(cluster, false, isUserDraggingMap, dispatch);
  }, border.secondary.default);

  return (
    <AppMap
      ref={map}
      testID="mapview"
      initialRegion={initialRegion}
      maxZoom={15}
      mapPadding={mapPadding}
      markers={markers}
      lines={lines}
      clusters={clusters}
      onPanDrag={() => setDriverMoved(true, isUserDraggingMap, dispatch)}
      onRegionChangeComplete={(region) => dispatch(configActions.setCurrentRegion(region))}
    />
  );
}
