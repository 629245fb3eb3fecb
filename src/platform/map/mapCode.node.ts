import { createElement, useEffect, useImperativeHandle, useRef } from 'react';
import { Pressable, View } from 'react-native';
import { type Camera, shifted } from './camera';
import type { MapCanvasProps } from './canvas';
import type { CanvasComponent } from './mapCode';

export const sizeBeforeLayout = { width: 400, height: 700 };

interface PlayedMap {
  /** The properties that the map has now, such as `markers`, `lines` (call `onPress` to press one) and `baseMap`. */
  props: MapCanvasProps;
  /** The position of the map. Moves take no time. */
  camera: Camera;
  /** The moves that the app has made. */
  moves: Camera[];
  /** Makes a map ready that was created with `isSlow`. */
  becomeReady(): void;
  press(): void;
  /** The driver drags the map by this many points. */
  drag(right: number, down: number): void;
}

/**
 * For tests: the maps on screen, the newest last. With `isSlow` a new map waits for `becomeReady`. Markers and clusters
 * near the view are drawn with their test ids and can be clicked. Calls that make a map report events belong inside
 * `act`.
 */
export const playedMaps: { shown: PlayedMap[]; isSlow: boolean } = { shown: [], isSlow: false };

export function playedMap(): PlayedMap {
  const map = playedMaps.shown.at(-1);
  if (!map) throw new Error('No map is on view');
  return map;
}

function MapCanvas(props: MapCanvasProps) {
  const map: PlayedMap = useRef<PlayedMap>({
    props,
    camera: props.initialCamera,
    moves: [],
    becomeReady: () => map.props.onReady(),
    press: () => map.props.onPress(),
    drag(right, down) {
      map.props.onGesture();
      map.camera = { ...map.camera, ...shifted(map.camera, -right, -down, map.camera.zoom) };
      map.props.onCameraChange(map.camera, true);
    },
  }).current;
  map.props = props;
  useImperativeHandle(props.ref, () => ({
    moveTo(camera) {
      map.camera = camera;
      map.moves.push(camera);
      map.props.onCameraChange(camera, false);
    },
  }));
  useEffect(() => {
    playedMaps.shown.push(map);
    if (!playedMaps.isSlow) map.becomeReady();
    return () => void playedMaps.shown.splice(playedMaps.shown.indexOf(map), 1);
  }, [map]);
  return createElement(
    View,
    null,
    props.markers.map(({ id, testID, accessibilityLabel, onPress, content }) =>
      createElement(Pressable, { key: id, testID, accessibilityLabel, onPress }, content),
    ),
  );
}

export const loadedMapCanvas = (): CanvasComponent | undefined => MapCanvas;

export const loadMapCanvas = async (): Promise<CanvasComponent> => MapCanvas;

export function loadMapWhenIdle(): () => void {
  return () => undefined;
}
