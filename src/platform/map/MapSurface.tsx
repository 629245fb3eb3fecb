import { type ComponentType, useEffect, useImperativeHandle, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  type Camera,
  cameraFor,
  cameraOn,
  type Frame,
  isOnEarth,
  isSameView,
  regionAround,
  regionOf,
} from './camera';
import type { CanvasHandle, MapCanvasProps } from './canvas';
import { loadedMapCanvas, loadMapCanvas, sizeBeforeLayout } from './mapCode';
import type { MapSurfaceProps } from './mapTypes';
import { useShownMarkers } from './useShownMarkers';

interface Move {
  /** Called when the map moves, because its size is not known before. */
  to(frame: Frame): Camera;
  duration: number;
}

const none: never[] = [];
/** The part of the map that is shown around a single position. */
const surroundings = { latitudeDelta: 0.05, longitudeDelta: 0.05 };
const shortMove = 500;
const pauseAfterFailure = 2000;

/** The only map component of the app. Screens use it through `AppMap` in core/map, which chooses the base map. */
export function MapSurface({ ref, style, testID, unavailable, onReady, ...props }: MapSurfaceProps) {
  const { Canvas, isMissing } = useMapCode();
  const [hasFailed, setFailed] = useState(false);
  const [size, setSize] = useState(sizeBeforeLayout);
  const [isReady, setReady] = useState(false);
  const [move, setMove] = useState<Move>();

  useImperativeHandle(
    ref,
    () => ({
      isReady: () => isReady,
      animateToRegion(region, duration) {
        if (isOnEarth(region)) setMove({ to: (frame) => cameraFor(region, frame), duration });
      },
      fitToCoordinates(positions, { edgePadding, animated = true } = {}) {
        const box = regionAround(positions.filter(isOnEarth));
        if (!isOnEarth(box)) return;
        const region = box.latitudeDelta || box.longitudeDelta ? box : { ...box, ...surroundings };
        setMove({ to: (frame) => cameraFor(region, frame, edgePadding), duration: animated ? shortMove : 0 });
      },
    }),
    [isReady],
  );
  /** Lets `DrawnMap` make the last move that was requested before the map was ready. */
  const finishRender = () => setReady(true);
  const reportReady = useRef(onReady);
  reportReady.current = onReady;
  useEffect(() => {
    if (isReady) reportReady.current?.();
  }, [isReady]);

  return (
    <View
      testID={testID}
      style={[styles.surface, { backgroundColor: props.baseMap.background }, style]}
      // A hidden page has no size. Its map keeps the last one.
      onLayout={({ nativeEvent: { layout } }) => layout.width > 0 && layout.height > 0 && setSize(layout)}
    >
      {hasFailed || isMissing
        ? unavailable
        : Canvas &&
          size && (
            <DrawnMap
              {...props}
              Canvas={Canvas}
              frame={{ ...size, padding: props.mapPadding, maxZoom: props.maxZoom ?? 18 }}
              move={isReady ? move : undefined}
              onMove={setMove}
              onReady={finishRender}
              onFailure={() => setFailed(true)}
            />
          )}
    </View>
  );
}

interface DrawnMapProps extends MapSurfaceProps {
  Canvas: ComponentType<MapCanvasProps>;
  frame: Frame;
  /** The last requested move. */
  move: Move | undefined;
  onMove(move: Move): void;
  onReady(): void;
  onFailure(): void;
}

function DrawnMap({ Canvas, frame, move, markers = none, lines = none, clusters, ...props }: DrawnMapProps) {
  const canvas = useRef<CanvasHandle>(null);
  const [initialCamera] = useState(() => cameraFor(props.initialRegion, frame));
  const [camera, setCamera] = useState(initialCamera);
  /** The position of the map, or the one that it moves to. Undefined while the driver moves it. */
  const aim = useRef<Camera | undefined>(initialCamera);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each move is made once, with the frame of that moment
  useEffect(() => {
    const target = move?.to(frame);
    if (!move || !target || !Number.isFinite(target.zoom)) return;
    if (aim.current && isSameView(target, aim.current)) return;
    aim.current = target;
    canvas.current?.moveTo(target, move.duration);
  }, [move]);

  const { shown, legLine } = useShownMarkers({
    markers,
    clusters,
    camera,
    frame,
    zoomTo: (position, zoom) =>
      props.onMove({ to: (now) => cameraOn(position, zoom, now), duration: shortMove }),
  });
  const legs = JSON.stringify(legLine);
  // biome-ignore lint/correctness/useExhaustiveDependencies: unchanged legs must not redraw all lines
  const allLines = useMemo(() => (legLine ? [...lines, legLine] : lines), [lines, legs]);

  return (
    <Canvas
      ref={canvas}
      baseMap={props.baseMap}
      initialCamera={initialCamera}
      markers={shown}
      lines={allLines}
      padding={frame.padding}
      maxZoom={frame.maxZoom}
      rotateEnabled={props.rotateEnabled ?? false}
      onReady={props.onReady}
      onFailure={props.onFailure}
      onPress={() => props.onPress?.()}
      onGesture={() => {
        aim.current = undefined;
        props.onPanDrag?.();
      }}
      onCameraChange={(reached, isGesture) => {
        if (isGesture) aim.current = reached;
        setCamera(reached);
        props.onRegionChangeComplete?.(regionOf(reached, frame), { isGesture });
      }}
    />
  );
}

/** The component that draws the map. A browser that cannot load it, as without network, tries again and again. */
function useMapCode() {
  const [Canvas, setCanvas] = useState(loadedMapCanvas);
  const [failures, setFailures] = useState(0);
  useEffect(() => {
    if (Canvas) return;
    const load = () =>
      loadMapCanvas().then(
        (loaded) => setCanvas(() => loaded),
        () => setFailures(failures + 1),
      );
    const timer = setTimeout(load, failures > 0 ? pauseAfterFailure : 0);
    return () => clearTimeout(timer);
  }, [Canvas, failures]);
  return { Canvas, isMissing: !Canvas && failures > 0 };
}

const styles = StyleSheet.create({ surface: { flex: 1, overflow: 'hidden' } });
