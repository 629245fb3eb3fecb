import {
  Accuracy,
  hasStartedLocationUpdatesAsync,
  type LocationObject,
  startLocationUpdatesAsync,
  stopLocationUpdatesAsync,
} from 'expo-location';
import { defineTask, getTaskOptionsAsync } from 'expo-task-manager';
import { Listeners } from '../Listeners';
import { currentAppState } from '../lifecycle/appState';
import { measured } from './measured';

export interface TrackingOptions {
  /** Milliseconds between two positions. */
  interval: number;
  /** Title and text of the notification that stays while the app tracks. */
  notificationTitle: string;
  notificationText: string;
}

export interface Position {
  /** Rises with every position. */
  id: number;
  /** Milliseconds since 1970, when it was measured. Satellites do not ask the phone for the time. */
  time: number;
  /** Milliseconds by which the phone's clock was ahead of that time when the position came. */
  lead?: number;
  latitude: number;
  longitude: number;
  /** Metres per second; unset when the device does not tell. */
  speed?: number;
  /** Metres. */
  accuracy?: number;
  altitude?: number;
  /** Degrees from north. */
  bearing?: number;
}

/** The system lets the app rest again when the promise is settled. */
export type PositionListener = (position: Position) => void | Promise<void>;

const taskName = 'LocationUpdate';
const listeners = new Listeners<Position>();
let lastId = 0;
let lastTime = 0;
let pause: number | undefined;
const pauseOf = (interval = 0) => interval * 0.9;

// The system also starts this without any screen, so it must be known as soon as the app's code is loaded.
defineTask<{ locations?: LocationObject[] }>(taskName, async ({ data }) => {
  if (pause === undefined) {
    // A process that a position has started knows the interval only from the system.
    const kept = await getTaskOptionsAsync<{ timeInterval?: number } | null>(taskName).catch(() => null);
    pause ??= pauseOf(kept?.timeInterval);
  }
  const locations = data?.locations ?? [];
  for (const location of locations) {
    // Some phones know no interval and report every second. A clock that was set back must not silence them.
    if (Math.abs(location.timestamp - lastTime) < pause) continue;
    lastTime = location.timestamp;
    lastId += 1;
    const position = { id: lastId, ...measured(location), lead: Date.now() - location.timestamp };
    await Promise.all(listeners.tell(position));
  }
});

/** Starts reporting positions, also while the app is closed; called again, it takes over the new options. */
export function startBackgroundLocation(options: TrackingOptions): Promise<void> {
  const { interval, notificationTitle, notificationText } = options;
  pause = pauseOf(interval);
  // In the background Android refuses to start what shows the notification; the one that is there stays.
  const isOpen = currentAppState() === 'active';
  return startLocationUpdatesAsync(taskName, {
    accuracy: Accuracy.High,
    timeInterval: interval,
    distanceInterval: 0,
    ...(isOpen && { foregroundService: { notificationTitle, notificationBody: notificationText } }),
  });
}

export async function stopBackgroundLocation(): Promise<void> {
  if (await isBackgroundLocationRunning()) await stopLocationUpdatesAsync(taskName);
}

export function isBackgroundLocationRunning(): Promise<boolean> {
  return hasStartedLocationUpdatesAsync(taskName);
}

export function onPosition(listener: PositionListener): () => void {
  return listeners.add(listener);
}
