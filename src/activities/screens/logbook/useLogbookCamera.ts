import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { ActivityHelper } from '@/activities/state/ActivityHelper';
import { activityLoadingStates } from '@/activities/state/activityActions';
import type { Activity } from '@/core/activity/Activity';
import { DEFAULT_REGION } from '@/core/map/mapConfig';
import { animateToRegion } from '@/core/map/mapRegions';
import { useSelectorOnView } from '@/core/pages/usePageFocus';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { regionAround } from '@/platform/map/camera';
import type { MapHandle, MapRegion } from '@/platform/map/mapTypes';
import { animateToAllActivities, positionOf } from '../map/activityMapHelper';

const town = { latitudeDelta: 0.0922, longitudeDelta: 0.0421 };
const street = { latitudeDelta: 0.00922, longitudeDelta: 0.00421 };
const yard = { latitudeDelta: street.latitudeDelta / 3, longitudeDelta: street.longitudeDelta / 3 };

export const selectedOnMap = ({ activityReducer }: RootState): Activity | undefined =>
  ActivityHelper.getValidActivity(activityReducer.selectedActivity);

/**
 * Moves the map of the older platform: to all activities when other days are chosen, to an activity that is chosen in
 * the list, and with the vehicle until the driver moves the map. `tappedId`: an activity that is chosen on the map
 * itself, which then stays where it is.
 */
export function useLogbookCamera() {
  const dispatch = useDispatch<AppDispatch>();
  const { getState } = useStore<RootState>();
  const map = useRef<MapHandle>(null);
  const tappedId = useRef<number>(undefined);
  const [initialRegion] = useState(() => firstRegion(getState()));

  const range = useSelector(({ activityReducer }: RootState) => activityReducer.selectedActivityDateRange);
  const isLoading = useSelector(
    ({ activityReducer }: RootState) => activityReducer.loadingState === activityLoadingStates.loading,
  );
  const shownRange = useRef<typeof range>(undefined);
  useEffect(() => {
    // Waits for the activities of the new days: the list still has the old ones.
    if (isLoading || range === shownRange.current) return;
    const isFirst = !shownRange.current;
    shownRange.current = range;
    const { activityReducer, config } = getState();
    const { isUserDraggingMap } = config.map;
    if (isFirst && (isUserDraggingMap || selectedOnMap(getState()))) return;
    const activities = ActivityHelper.getValidActivities(activityReducer.activityData);
    animateToAllActivities(activities, map.current, isUserDraggingMap, dispatch);
  }, [dispatch, getState, range, isLoading]);

  const vehicle = useSelectorOnView(({ driveState }) => driveState.lastLocations.at(-1));
  const isDriverMoved = useSelector(({ config }: RootState) => config.map.isUserDraggingMap);
  useEffect(() => {
    const { isUserDraggingMap, currentRegion } = getState().config.map;
    // Read from the state, since the effect above may just have changed it.
    if (!vehicle || isDriverMoved || isUserDraggingMap) return;
    const { latitude, longitude } = vehicle;
    animateToRegion({ ...(currentRegion ?? street), latitude, longitude }, map.current, dispatch);
  }, [dispatch, getState, vehicle, isDriverMoved]);

  const selected = useSelector(selectedOnMap);
  const zoomToSelected = useEffectEvent((id: number | undefined) => {
    if (selected && id !== tappedId.current) {
      animateToRegion({ ...positionOf(selected), ...yard }, map.current, dispatch);
    }
    tappedId.current = undefined;
  });
  const selectedId = selected?.id;
  useEffect(() => zoomToSelected(selectedId), [selectedId]);

  return { map, initialRegion, tappedId };
}

function firstRegion(state: RootState): MapRegion {
  const { isUserDraggingMap, currentRegion } = state.config.map;
  const selected = selectedOnMap(state);
  if (selected && !isUserDraggingMap) return { ...positionOf(selected), ...town };
  if (currentRegion) return currentRegion;
  const activities = ActivityHelper.getValidActivities(state.activityReducer.activityData);
  if (!activities) return DEFAULT_REGION;
  const box = regionAround(activities.map(positionOf));
  return {
    ...box,
    latitudeDelta: Math.max(box.latitudeDelta * 1.15, 0.0005),
    longitudeDelta: Math.max(box.longitudeDelta * 1.15, 0.0005),
  };
}
