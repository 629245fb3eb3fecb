/*
 * Draws the logbook on the map: pins for the stops, the selected activity, the vehicle and the
 * line it drove. The camera hook supplies the map handle, the first region and a ref for the id of
 * the pressed pin, which the markers fill in. Markers and route are derived from the store and
 * memoized, while presses go back to it through the helpers shared with the other activity map.
 * Touching the map, a pin or a button also closes the date picker.
 */
import { IconButton } from 'component-kit/basics/IconButton';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { Marker } from 'component-kit/markers/Marker';
import { useTheme } from 'component-kit/themes/useTheme';
import { memo, type RefObject, useEffect, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { isPositionValid } from '@/activities/history/data/getAddress';
import { ActivityHelper } from '@/activities/state/ActivityHelper';
import { driveStateActions } from '@/activities/state/driveStateActions';
import { type Activity, ActivityActionIds } from '@/core/activity/Activity';
import { configActions } from '@/core/configuration/state/configActions';
import { AppMap } from '@/core/map/AppMap';
import { pinAnchor, useKitClusters } from '@/core/map/kitMarkers';
import { MAPPROVIDER } from '@/core/map/mapConfig';
import { useSelectorOnView } from '@/core/pages/usePageFocus';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { tryStep } from '@/core/utils/failures';
import { getDistance } from '@/core/utils/getDistance';
import type { EdgePadding, MapHandle, MapLine, MapMarker } from '@/platform/map/mapTypes';
import {
  animateToAllActivities,
  closeDatePicker,
  onPressCluster,
  positionOf,
  selectActivityOnMap,
  setDriverMoved,
} from '../map/activityMapHelper';
import { zIndexesForActivityMap as layers } from '../map/useHistoryOnMap';
import { selectedOnMap, useLogbookCamera } from './useLogbookCamera';

/** The map with the activities and the route of the chosen days, and the vehicle. */
export function DriverActivityMapView({ mapPadding }: { mapPadding?: EdgePadding }) {
  const dispatch = useDispatch<AppDispatch>();
  // The map handle is shared with the buttons, and tappedId with the pins, which write to it when
  // pressed.
  const { map, initialRegion, tappedId } = useLogbookCamera();
  const markers = useMarkers(tappedId);
  const lines = useRoute();
  const isUserDraggingMap = useSelector(({ config }: RootState) => config.map.isUserDraggingMap);
  const isPickerOpen = useSelector(({ activityReducer }: RootState) => activityReducer.isDatePickerVisible);
  const clusters = useKitClusters((cluster) =>
    onPressCluster(cluster, isPickerOpen, isUserDraggingMap, dispatch),
  );
  return (
    <View style={styles.fill}>
      <AppMap
        ref={map}
        testID="mapview"
        initialRegion={initialRegion}
        mapPadding={mapPadding}
        markers={markers}
        lines={lines}
        clusters={clusters}
        onPress={() => dispatch(closeDatePicker())}
        onPanDrag={() => {
          // The flag as last rendered goes along, so the helper can tell whether the driver was
          // dragging already.
          setDriverMoved(true, isUserDraggingMap, dispatch);
          dispatch(closeDatePicker());
        }}
        onRegionChangeComplete={(region) => dispatch(configActions.setCurrentRegion(region))}
      />
      <MapViewActionButtonsNew mapRef={map} />
    </View>
  );
}

/**
 * Gives the stops first, then the selected activity, then the vehicle. Pins are built anew when
 * one of the inputs changes, but their content is drawn again only where it differs.
 */
function useMarkers(tappedId: RefObject<number | undefined>): MapMarker[] {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  // The dragging flag is read from the store at the press. Selecting it here would rebuild all
  // markers whenever a drag begins or ends.
  const { getState } = useStore<RootState>();
  const activities = useSelector(({ activityReducer }: RootState) => activityReducer.activityData);
  const currentId = useSelector(({ activityReducer }: RootState) => activityReducer.currentActivity?.id);
  const selected = useSelector(selectedOnMap);
  const vehicle = useSelectorOnView(({ driveState }) => driveState.lastLocations.at(-1));

  return useMemo(() => {
    const pinOf = (activity: Activity): MapMarker => {
      // Comparing objects is enough: the stops leave out the selected id, and the selected object
      // itself is what gets passed in.
      const isSelected = activity === selected;
      const isCurrent = activity.id === currentId;
      // Two names in one place could not be read.
      const isCovered =
        !isSelected && selected && getDistance(positionOf(activity), positionOf(selected)) < 50;
      // Only the drawn name goes when the pin is closer than 50 to the selected one; the
      // accessibility label keeps it. At exactly 50 the name stays.
      const label = isCovered ? '' : activity.getName(t);
      // Applies to pins that are not selected; the selected one has a layer of its own, even if it
      // is also the current activity.
      const layer = isCurrent ? layers.currentActivityMarker : layers.activityMarker;
      return {
        id: String(activity.id),
        testID: isSelected ? 'selectedMarker' : 'activityMarker',
        accessibilityLabel: activity.getName(t),
        position: positionOf(activity),
        content: <Pin label={label} isSelected={isSelected} isCurrent={isCurrent} />,
        ...pinAnchor(isSelected),
        zIndex: isSelected ? layers.selectedMarker : layer,
        isClustered: !isSelected,
        // The id is noted before the selection is dispatched, so whatever reacts to the selection
        // can already see that it came from a pin.
        onPress() {
          tappedId.current = activity.id;
          dispatch(closeDatePicker());
          selectActivityOnMap(activity, selected, getState().config.map.isUserDraggingMap, dispatch);
        },
      };
    };
    // Drives get no pin of their own among the stops. The selected activity is left out by id, not
    // by object, so an older record of it in the list cannot be drawn as a second pin.
    const stops = (ActivityHelper.getValidActivities(activities) ?? []).filter(
      ({ id, actionId }) => actionId !== ActivityActionIds.Driving && id !== selected?.id,
    );
    // A selected drive does get a pin here. With activities 4, 3 and 1, where 3 is a selected
    // drive, the order is 4, 1, 3.
    const markers = [...stops, ...(selected ? [selected] : [])].map(pinOf);
    // With no locations the last one is undefined, and the marker is left out.
    if (isPositionValid(vehicle)) {
      markers.push({
        id: 'vehicle',
        testID: 'vehicleMarker',
        position: vehicle,
        content: vehicleMark,
        zIndex: 2,
      });
    }
    return markers;
  }, [activities, currentId, selected, vehicle, tappedId, dispatch, getState, t]);
}

/**
 * One element for all renders, so the vehicle's content stays the same object while its position
 * changes.
 */
const vehicleMark = <Marker variant="dynamic" />;

/**
 * The props are plain strings and booleans, so memo can skip pins that look the same although
 * pinOf creates new elements each time.
 */
const Pin = memo(
  ({ label, isSelected, isCurrent }: { label: string; isSelected: boolean; isCurrent: boolean }) => {
    const { warning, background } = useTheme().colors.palette;
    return (
      <Marker
        size="medium"
        selected={isSelected}
        label={label}
        icon={<Icon>watch-later</Icon>}
        {...(isSelected && { strokeColor: background.paper, iconColor: background.paper })}
        showStatus={isCurrent}
        statusIcon={<Icon>play-arrow</Icon>}
        statusIconColor={warning.contrastText}
        statusBackgroundColor={warning.main}
      />
    );
  },
);

/**
 * Loads the locations for the chosen days and turns those in the store into a single line.
 */
function useRoute(): MapLine[] {
  const dispatch = useDispatch<AppDispatch>();
  const color = useTheme().colors.palette.primary.main;
  const positions = useSelectorOnView(({ driveState }) => driveState.lastLocations);
  const range = useSelectorOnView(({ activityReducer }) => activityReducer.selectedActivityDateRange);
  useEffect(() => {
    // Loading is given just the start of the range. The end is applied by the filter below, which
    // also covers locations that are in the store for other reasons.
    void tryStep('positions', () => dispatch(driveStateActions.loadLocations(range.startTime)));
  }, [dispatch, range]);
  return useMemo(() => {
    const route = positions.filter(
      (at) => ActivityHelper.isPointInDateRange(at, range) && isPositionValid(at),
    );
    // One path holds all points, so the neighbours of a point that was filtered out are joined
    // directly. Without points there is still one line, with an empty path.
    return [{ paths: [route], color, width: 3 }];
  }, [positions, range, color]);
}

function MapViewActionButtonsNew({ mapRef }: { mapRef: RefObject<MapHandle | null> }) {
  const dispatch = useDispatch<AppDispatch>();
  const { getState } = useStore<RootState>();
  const { background } = useTheme().colors.palette;
  // Switching the map type is offered for this provider alone; for others the button is not drawn.
  const hasTypes = useSelector(({ config }: RootState) => config.map.provider === MAPPROVIDER.GOOGLE);
  const isSatellite = useSelector(({ config }: RootState) => config.map.mapType === 'satellite');
  // Closes the date picker before the action, so the callers need not do it themselves.
  const button = (testID: string, icon: string, act: () => void) => (
    <IconButton
      testID={testID}
      color="outlined"
      style={[styles.button, { backgroundColor: background.paper }]}
      onPress={() => {
        dispatch(closeDatePicker());
        act();
      }}
    >
      <Icon>{icon}</Icon>
    </IconButton>
  );
  return (
    <View style={styles.buttons}>
      {hasTypes &&
        button('toggleMapType', 'layers', () =>
          dispatch(configActions.setMapType(isSatellite ? 'standard' : 'satellite')),
        )}
      {button('zoomToAllActivities', 'my-location', () => {
        // Activities, dragging flag and map handle are all read at the press. The buttons
        // therefore need no new render when the activities change, and the handle may be null
        // until the map is mounted.
        const { activityReducer, config } = getState();
        const activities = ActivityHelper.getValidActivities(activityReducer.activityData);
        animateToAllActivities(activities, mapRef.current, config.map.isUserDraggingMap, dispatch);
      })}
    </View>
  );
}

/**
 * A radius of 22 is half of 44, which makes the buttons round.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  buttons: { position: 'absolute', top: 72, end: 16, gap: 8 },
  button: { width: 44, height: 44, borderRadius: 22, boxShadow: '0 2px 4px rgba(0, 0, 0, 0.25)' },
});
