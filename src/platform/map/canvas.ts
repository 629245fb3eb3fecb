import type { StyleSpecification } from '@maplibre/maplibre-react-native';
import type { FeatureCollection, MultiLineString } from 'geojson';
import type { Ref } from 'react';
import type { Camera } from './camera';
import { isOnEarth } from './camera';
import type { BaseMap, EdgePadding, MapLine, MapMarker, MapPosition } from './mapTypes';

export interface CanvasHandle {
  moveTo(camera: Camera, duration: number): void;
}

/** Everything that a map library has to do on a platform: draw the given data and report events. */
export interface MapCanvasProps {
  ref: Ref<CanvasHandle>;
  baseMap: BaseMap;
  initialCamera: Camera;
  markers: readonly MapMarker[];
  lines: readonly MapLine[];
  padding: EdgePadding | undefined;
  maxZoom: number;
  rotateEnabled: boolean;
  onReady(): void;
  onFailure(): void;
  onPress(): void;
  onGesture(): void;
  onCameraChange(camera: Camera, isGesture: boolean): void;
}

/** Points between a line and a gloved finger that still count as a press on the line. */
export const pressTolerance = 16;

export const lngLatOf = ({ longitude, latitude }: MapPosition): [number, number] => [longitude, latitude];

/** The style that is used without the vector style. */
export function plainStyle({ background, tiles }: BaseMap): StyleSpecification {
  const ground = { id: 'ground', type: 'background', paint: { 'background-color': background } } as const;
  if (!tiles) return { version: 8, sources: {}, layers: [ground] };
  const { template, maxZoom: maxzoom, attribution } = tiles;
  return {
    version: 8,
    sources: { tiles: { type: 'raster', tiles: [template], tileSize: 256, maxzoom, attribution } },
    layers: [ground, { id: 'tiles', type: 'raster', source: 'tiles' }],
  };
}

type Property = ['get', string];

/** One layer for all lines. Each line brings its own colour, width and order. */
export const linesLayer = {
  id: 'corvanta-lines',
  type: 'line',
  layout: { 'line-cap': 'round', 'line-join': 'round', 'line-sort-key': ['get', 'zIndex'] as Property },
  paint: { 'line-color': ['get', 'color'] as Property, 'line-width': ['get', 'width'] as Property },
} as const;

export function lineFeatures(lines: readonly MapLine[]): FeatureCollection<MultiLineString> {
  return {
    type: 'FeatureCollection',
    features: lines.flatMap(({ paths, color, width, zIndex = 0 }, index) => {
      const coordinates = paths
        .map((path) => path.filter(isOnEarth).map(lngLatOf))
        .filter((path) => path.length > 1);
      if (coordinates.length === 0) return [];
      const geometry = { type: 'MultiLineString', coordinates } as const;
      return { type: 'Feature', properties: { index, color, width, zIndex }, geometry };
    }),
  };
}

/** The topmost line under the finger that can be pressed. */
export function pressedLine(
  lines: readonly MapLine[],
  features: readonly { properties: Record<string, unknown> | null }[],
): MapLine | undefined {
  return features.map(({ properties }) => lines[Number(properties?.index)]).find((line) => line?.onPress);
}
