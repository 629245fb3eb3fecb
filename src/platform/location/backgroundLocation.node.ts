import { Listeners } from '../Listeners';
import type { Position, PositionListener, TrackingOptions } from './backgroundLocation';

const listeners = new Listeners<Position>();

/** For tests: the options of the tracking. Undefined while the app does not track. */
export const tracking: { options?: TrackingOptions } = {};

/** For tests: reports a position of the vehicle. Resolves when the app has handled it. */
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
