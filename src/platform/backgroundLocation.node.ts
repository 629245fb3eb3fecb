import type { Position, TrackingOptions } from './backgroundLocation';

const listeners = new Set<(position: Position) => void>();

/** For tests: the options with which the app tracks, or nothing while it does not. */
export const tracking: { options?: TrackingOptions } = {};

/** For tests: the vehicle is somewhere. */
export function emitPosition(position: Position): void {
  for (const listener of [...listeners]) listener(position);
}

export async function startBackgroundLocation(options: TrackingOptions): Promise<void> {
  tracking.options = options;
}

export async function stopBackgroundLocation(): Promise<void> {
  tracking.options = undefined;
}

export const isBackgroundLocationRunning = async (): Promise<boolean> => tracking.options !== undefined;

export function onPosition(listener: (position: Position) => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}
