import type { EdgePadding, MapPosition, MapRegion } from './mapTypes';

export interface Camera extends MapPosition {
  zoom: number;
}

export interface Size {
  width: number;
  height: number;
}

/** The size and limits of the map on screen. */
export interface Frame extends Size {
  padding?: EdgePadding;
  maxZoom: number;
}

/** The width of the world at zoom 0, in points. */
export const worldSize = 512;
const lastLatitude = 85.05;

export function isOnEarth({ latitude, longitude }: { latitude?: unknown; longitude?: unknown }): boolean {
  return (
    typeof latitude === 'number' &&
    typeof longitude === 'number' &&
    Math.abs(latitude) <= 90 &&
    Math.abs(longitude) <= 180
  );
}

/** The position on a flat world whose sides are 1 long, with x eastwards and y southwards. */
export function project({ latitude, longitude }: MapPosition) {
  const radians = (Math.max(-lastLatitude, Math.min(lastLatitude, latitude)) * Math.PI) / 180;
  return { x: longitude / 360 + 0.5, y: 0.5 - Math.asinh(Math.tan(radians)) / (2 * Math.PI) };
}

function unproject(x: number, y: number): MapPosition {
  return {
    latitude: (Math.atan(Math.sinh((0.5 - y) * 2 * Math.PI)) * 180) / Math.PI,
    longitude: (x - 0.5) * 360,
  };
}

/** The position that is shown `right` and `down` points away on the screen. */
export function shifted(position: MapPosition, right: number, down: number, zoom: number): MapPosition {
  const { x, y } = project(position);
  const scale = worldSize * 2 ** zoom;
  return unproject(x + right / scale, y + down / scale);
}

/** The padding of one axis, reduced so that at least a third of the length stays free. */
function fitted(length: number, before = 0, after = 0): [number, number] {
  const factor = Math.min(1, (length * 2) / 3 / (before + after));
  return [before * factor, after * factor];
}

/** The area of the map inside all paddings: its size, and the distance of its centre from that of the map. */
function freeArea({ width, height }: Size, ...paddings: (EdgePadding | undefined)[]) {
  const area = { width, height, right: 0, down: 0 };
  for (const padding of paddings) {
    const [left, right] = fitted(area.width, padding?.left, padding?.right);
    const [top, bottom] = fitted(area.height, padding?.top, padding?.bottom);
    area.width -= left + right;
    area.height -= top + bottom;
    area.right += (left - right) / 2;
    area.down += (top - bottom) / 2;
  }
  return area;
}

/** The closest view that shows the whole region. */
export function cameraFor(region: MapRegion, frame: Frame, edgePadding?: EdgePadding): Camera {
  const { latitude, longitude, latitudeDelta, longitudeDelta } = region;
  const from = project({ latitude: latitude + latitudeDelta / 2, longitude: longitude - longitudeDelta / 2 });
  const to = project({ latitude: latitude - latitudeDelta / 2, longitude: longitude + longitudeDelta / 2 });
  const area = freeArea(frame, frame.padding, edgePadding);
  const scale = Math.min(area.width / (to.x - from.x), area.height / (to.y - from.y));
  const zoom = Math.max(0, Math.min(frame.maxZoom, Math.log2(scale / worldSize)));
  return cameraOn(unproject((from.x + to.x) / 2, (from.y + to.y) / 2), zoom, frame, edgePadding);
}

/** The view with the position in the middle of the free area. */
export function cameraOn(position: MapPosition, zoom: number, frame: Frame, edge?: EdgePadding): Camera {
  const { right, down } = freeArea(frame, frame.padding, edge);
  return { ...shifted(position, -right, -down, zoom), zoom };
}

export function regionOf(camera: Camera, frame: Frame): MapRegion {
  const { width, height, right, down } = freeArea(frame, frame.padding);
  return regionAround([
    shifted(camera, right - width / 2, down - height / 2, camera.zoom),
    shifted(camera, right + width / 2, down + height / 2, camera.zoom),
  ]);
}

export function regionAround(positions: readonly MapPosition[]): MapRegion {
  let [south, north, west, east] = [Infinity, -Infinity, Infinity, -Infinity];
  for (const { latitude, longitude } of positions) {
    south = Math.min(south, latitude);
    north = Math.max(north, latitude);
    west = Math.min(west, longitude);
    east = Math.max(east, longitude);
  }
  return {
    latitude: (south + north) / 2,
    longitude: (west + east) / 2,
    latitudeDelta: north - south,
    longitudeDelta: east - west,
  };
}

/** Whether the two views look the same. */
export function isSameView(a: Camera, b: Camera): boolean {
  const [from, to] = [project(a), project(b)];
  const points = Math.hypot(to.x - from.x, to.y - from.y) * worldSize * 2 ** a.zoom;
  return points < 1 && Math.abs(a.zoom - b.zoom) < 0.01;
}
