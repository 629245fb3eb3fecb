import { Listeners } from '../Listeners';
import type { Position, PositionListener, TrackingOptions } from './backgroundLocation';

const listeners = new Listeners<Position>();

/** For tests: the options with which the app tracks, or nothing while it does not. */
export const tracking: { options?: TrackingOptions } = {};

/** For tests: the vehicle is at that position. Resolves when the app has dealt with it. */
export async function emitPosition(position: Position): Promise<void> {
  await Promise.all(listeners.tell(position));
}

export async function startBackgroundLocation(options: TrackingOptions): Promise<void> {
  tracking.options = options;
}

export async function stopBackgroundLocation(): Promise<void> {
  tracking.options = undefined;
}

export const isBackgroundLocationRunning = async (): Promise<boolean> => tracking.options !== undefined;

export function onPosition(listener: PositionListener): () => void {
  return listeners.add(listener);
}
