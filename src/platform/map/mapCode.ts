import type { ComponentType } from 'react';
import type { Size } from './camera';
import type { MapCanvasProps } from './canvas';
import { MapCanvas } from './MapCanvas';

export type CanvasComponent = ComponentType<MapCanvasProps>;

export const sizeBeforeLayout: Size | undefined = undefined;

export const loadedMapCanvas = (): CanvasComponent | undefined => MapCanvas;

export const loadMapCanvas = async (): Promise<CanvasComponent> => MapCanvas;

/** Loads the code of the map in the background. On a phone it is part of the app. */
export function loadMapWhenIdle(): () => void {
  return () => undefined;
}
