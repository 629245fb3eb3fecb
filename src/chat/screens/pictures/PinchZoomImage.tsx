import { type ReactElement, useEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { ResumableZoom, type ResumableZoomRefType } from 'react-native-zoom-toolkit';

export interface PinchZoomImageProps {
  onZoom: (isZoomed: boolean) => void;
  /**
   * Turns the page; 1 is the next. In a browser the zoom takes every touch, and the pages beneath do not feel a swipe.
   */
  onSwipe: (step: 1 | -1) => void;
  children: ReactElement;
}

const shortestSwipe = 50;

/** Two fingers enlarge the picture; one finger then moves it. A picture that is made too small springs back. */
export function PinchZoomImage({ onZoom, onSwipe, children }: PinchZoomImageProps) {
  const zoom = useRef<ResumableZoomRefType>(null);
  const [isZoomed, setZoomed] = useState(false);
  const swipeStart = useRef<number>(undefined);
  useEffect(() => {
    if (!isZoomed) return;
    onZoom(true);
    return () => onZoom(false);
  }, [isZoomed, onZoom]);

  return (
    <GestureHandlerRootView
      style={StyleSheet.absoluteFill}
      onPointerDown={({ nativeEvent: { isPrimary, clientX } }) => {
        swipeStart.current = isPrimary && !isZoomed ? clientX : undefined;
      }}
      onPointerUp={({ nativeEvent: { clientX } }) => {
        const way = (swipeStart.current ?? clientX) - clientX;
        if (Math.abs(way) >= shortestSwipe) onSwipe(way > 0 ? 1 : -1);
      }}
    >
      <ResumableZoom
        ref={zoom}
        panEnabled={isZoomed}
        onGestureEnd={() => setZoomed((zoom.current?.getState().scale ?? 1) > 1.01)}
      >
        {children}
      </ResumableZoom>
    </GestureHandlerRootView>
  );
}
