import type { ComponentType } from 'react';
import type { Size } from './camera';
import type { MapCanvasProps } from './canvas';
import { MapCanvas } from './MapCanvas';

export type CanvasComponent = ComponentType<MapCanvasProps>;

export const sizeBeforeLayout: Size | undefined = undefined;

export const loadedMapCanvas = (): CanvasComponent | undefined => MapCanvas;

export const loadMapCanvas = async (): Promise<CanvasComponent> => MapCanvas;

/** Gets the map's code while there is a network, without holding up anything. A phone has it all along. */
export function loadMapWhenIdle(): () => void {
  return () => undefined;
}
