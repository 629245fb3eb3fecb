import { useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { AppMap } from '@/core/map/AppMap';
import type { RootState } from '@/core/store/storeTypes';
import { platformKind } from '@/platform/device/platformKind';
import type { MapHandle, MapMarker, MapRegion, PressedCluster } from '@/platform/map/mapTypes';
import { useLetterShift } from '../lists/itemMarks';
import { CurrentLocationArrow, getPin, layers, placeClusters, roomForPins } from './mapMarks';
import { calculateRegionToFocus, type MapPoint, noPlace, type PlaceMarker } from './placeMarkers';

interface PlanningMapProps {
  placeMarkers: readonly PlaceMarker[];
  /** The only place to show, or `noPlace` for all. */
  selectedPlace: number;
  /** Whether the driver can pick a place. */
  isUserDraggable: boolean;
  pickedId: number;
  onPick: (id: number) => void;
  isPlaceOfTrips: boolean;
  /** Height at the lower edge that is covered by other elements. */
  coveredHeight: number;
}

const moveTime = 1000;

/**
 * Shows places as pins with their letters, and the driver. The map follows what is in focus until the driver moves it.
 */
export function PlanningMap({
  placeMarkers,
  selectedPlace,
  isUserDraggable,
  pickedId,
  onPick,
  isPlaceOfTrips,
  coveredHeight,
}: PlanningMapProps) {
  const location = useSelector(({ driveState }: RootState) => driveState.location);
  const firstLocation = useSelector(({ driveState }: RootState) => driveState.lastLocations[0]);
  const letterShift = useLetterShift(isPlaceOfTrips);
  const shown = placeMarkers.filter(({ id }) => selectedPlace === noPlace || id === selectedPlace);
  const points: MapPoint[] = location
    ? [...shown, { id: noPlace, lat: location.latitude, lon: location.longitude }]
    : shown;

  const map = useRef<MapHandle>(null);
  const region = useRef<MapRegion>(undefined);
  const isPanning = useRef(false);
  const [initialRegion] = useState(() =>
    calculateRegionToFocus(points, pickedId, undefined, isUserDraggable),
  );
  const focus = (id: number) => {
    isPanning.current = false;
    map.current?.animateToRegion(
      calculateRegionToFocus(points, id, region.current, isUserDraggable),
      moveTime,
    );
  };
  const pick = (id: number) => {
    if (isUserDraggable) onPick(id);
    focus(isUserDraggable ? id : pickedId);
  };

  const markers: MapMarker[] = shown.map((marker) =>
    getPin(
      { marker, letterShift, isSelected: marker.id === pickedId },
      {
        zIndex: isUserDraggable ? layers.places : layers.givenPlace,
        isClustered: true,
        onPress: () => pick(marker.id),
      },
    ),
  );
  if (location) {
    const content = <CurrentLocationArrow previousLoc={firstLocation} currentLoc={location} />;
    markers.push({
      id: 'driver',
      testID: 'driverPosition',
      position: location,
      zIndex: layers.driver,
      content,
    });
  }
  const openCluster = (cluster: PressedCluster) => {
    isPanning.current = true;
    onPick(noPlace);
    cluster.onPress();
  };
  return (
    <AppMap
      ref={map}
      testID="planningMap"
      initialRegion={initialRegion}
      markers={markers}
      clusters={isUserDraggable ? { ...placeClusters, onPress: openCluster } : undefined}
      mapPadding={{ ...roomForPins, bottom: coveredHeight }}
      rotateEnabled
      onPress={() => platformKind() === 'android' && pick(noPlace)}
      onPanDrag={() => {
        isPanning.current = true;
      }}
      onRegionChangeComplete={(reached) => {
        region.current = reached;
        if (!isPanning.current) focus(pickedId);
      }}
    />
  );
}
