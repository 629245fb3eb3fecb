import type { ReactElement, ReactNode, Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export interface MapPosition {
  latitude: number;
  longitude: number;
}

/** A part of the map by its centre and its span in degrees. */
export interface MapRegion extends MapPosition {
  latitudeDelta: number;
  longitudeDelta: number;
}

/** Points along the edges; left and right are those of the screen in every language. */
export interface EdgePadding {
  top?: number;
  right?: number;
  bottom?: number;
  left?: number;
}

/** What lies beneath the markers and lines. */
export interface BaseMap {
  /** Shows wherever nothing else can be had. */
  background: string;
  /** The address of a vector style... */
  styleUrl?: string;
  /** ...or pictures, from a template with {z}, {x} and {y}. */
  tiles?: { template: string; maxZoom: number; attribution: string };
}

export interface MapMarker {
  /** Unique on its map. */
  id: string;
  /** A marker without a usable position is left off the map. */
  position: MapPosition;
  content: ReactElement;
  /** The point of the content that lies on the position, the centre by default, moved by `offset` (x, y). */
  anchor?: 'center' | 'top' | 'bottom';
  offset?: [number, number];
  zIndex?: number;
  /** Merges with those near it, on a map that has `clusters`. */
  isClustered?: boolean;
  /** Is left out while an earlier one of its kind lies on the same spot of the screen. */
  givesWay?: boolean;
  testID?: string;
  accessibilityLabel?: string;
  /** The press does not reach the map. */
  onPress?: () => void;
}

export interface MapLine {
  /** One list of positions for each stretch. A stretch of one position draws nothing. */
  paths: readonly (readonly MapPosition[])[];
  color: string;
  width: number;
  /** Among the lines; they all lie beneath the markers. */
  zIndex?: number;
  onPress?: (position: MapPosition) => void;
}

export interface MapClusters {
  render: (count: number) => ReactElement;
  zIndex: number;
  /** The colour of the lines that lead to markers which were spread out from one spot. */
  lineColor: string;
  /** In place of opening the cluster, which is then up to the one who hears of it. */
  onPress?: (cluster: PressedCluster) => void;
}

export interface PressedCluster {
  /** Opens it towards its members. */
  onPress(): void;
}

/**
 * A move that is asked for before the map is ready is made when it is; a later one replaces it. A move to what is
 * shown already does nothing, and so ends in no further `onRegionChangeComplete`.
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
  /** Long lists should keep their identity from one drawing to the next. */
  markers?: readonly MapMarker[];
  lines?: readonly MapLine[];
  clusters?: MapClusters;
  /** What other things cover. Regions, those asked for and those reported, mean the rest of the map. */
  mapPadding?: EdgePadding;
  maxZoom?: number;
  /** Turning and tilting. */
  rotateEnabled?: boolean;
  /** Shown while the map's code cannot be had, and on a device that cannot draw maps. */
  unavailable?: ReactNode;
  /** It fills its parent by default. */
  style?: StyleProp<ViewStyle>;
  testID?: string;
  onReady?: () => void;
  onPress?: () => void;
  /** The driver begins to move the map. */
  onPanDrag?: () => void;
  onRegionChangeComplete?: (region: MapRegion, change: { isGesture: boolean }) => void;
}
