import type { ReactElement, ReactNode, Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export interface MapPosition {
  latitude: number;
  longitude: number;
}

/** A part of the map, by its centre and its extent in degrees. */
export interface MapRegion extends MapPosition {
  latitudeDelta: number;
  longitudeDelta: number;
}

/** Points along the edges. Left and right are the same in every language. */
export interface EdgePadding {
  top?: number;
  right?: number;
  bottom?: number;
  left?: number;
}

/** The map below the markers and lines. */
export interface BaseMap {
  /** Shown where nothing else could be loaded. */
  background: string;
  /** The address of a vector style. */
  styleUrl?: string;
  /** Pictures instead of a vector style. The template contains {z}, {x} and {y}. */
  tiles?: { template: string; maxZoom: number; attribution: string };
}

export interface MapMarker {
  /** Unique on its map. */
  id: string;
  /** A marker without a valid position is not shown. */
  position: MapPosition;
  content: ReactElement;
  /** The point of the content that is placed on the position, by default the centre. `offset` moves it by x and y. */
  anchor?: 'center' | 'top' | 'bottom';
  offset?: [number, number];
  zIndex?: number;
  /** On a map with `clusters`, the marker merges with others near it. */
  isClustered?: boolean;
  /** The marker is left out while an earlier one with this flag covers the same spot. */
  givesWay?: boolean;
  testID?: string;
  accessibilityLabel?: string;
  /** The map itself does not get the press. */
  onPress?: () => void;
}

export interface MapLine {
  /** One list of positions for each section of the line. A section with one position is not drawn. */
  paths: readonly (readonly MapPosition[])[];
  color: string;
  width: number;
  /** The order among the lines, which are all below the markers. */
  zIndex?: number;
  onPress?: (position: MapPosition) => void;
}

export interface MapClusters {
  render: (count: number) => ReactElement;
  zIndex: number;
  /** The colour of the lines that connect spread-out markers with their common position. */
  lineColor: string;
  /** Called instead of opening the cluster. Call `onPress` of the cluster to open it. */
  onPress?: (cluster: PressedCluster) => void;
}

export interface PressedCluster {
  /** Zooms in on the markers of the cluster. */
  onPress(): void;
}

/**
 * When a move is requested before the map is ready, it is made later, unless another one replaces it. A move to the
 * current view does nothing, not even a call of `onRegionChangeComplete`.
 */
export interface MapHandle {
  animateToRegion(region: MapRegion, duration: number): void;
  fitToCoordinates(
    positions: readonly MapPosition[],
    options?: { edgePadding?: EdgePadding; animated?: boolean },
  ): void;
  isReady(): boolean;
}

export interface MapSurfaceProps {
  ref?: Ref<MapHandle>;
  baseMap: BaseMap;
  initialRegion: MapRegion;
  /** Keep the same list from one drawing to the next if nothing has changed. */
  markers?: readonly MapMarker[];
  lines?: readonly MapLine[];
  clusters?: MapClusters;
  /** The part of the map that is covered by other things. Regions always refer to the rest. */
  mapPadding?: EdgePadding;
  maxZoom?: number;
  /** Whether the driver can turn and tilt the map. */
  rotateEnabled?: boolean;
  /** Shown while the code of the map cannot be loaded, and on devices that cannot draw maps. */
  unavailable?: ReactNode;
  /** By default the map fills its parent. */
  style?: StyleProp<ViewStyle>;
  testID?: string;
  onReady?: () => void;
  onPress?: () => void;
  /** Called when the driver starts to move the map. */
  onPanDrag?: () => void;
  onRegionChangeComplete?: (region: MapRegion, change: { isGesture: boolean }) => void;
}
