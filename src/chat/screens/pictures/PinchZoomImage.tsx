import { type ReactElement, useEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { ResumableZoom, type ResumableZoomRefType } from 'react-native-zoom-toolkit';

export interface PinchZoomImageProps {
  onZoom: (isZoomed: boolean) => void;
  /** The picture. */
  children: ReactElement;
}

/** Two fingers enlarge the picture and one then moves it; made smaller than whole, it springs back. */
export function PinchZoomImage({ onZoom, children }: PinchZoomImageProps) {
  const zoom = useRef<ResumableZoomRefType>(null);
  const [isZoomed, setZoomed] = useState(false);
  useEffect(() => {
    if (!isZoomed) return;
    onZoom(true);
    return () => onZoom(false);
  }, [isZoomed, onZoom]);

  return (
    <GestureHandlerRootView style={StyleSheet.absoluteFill}>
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
