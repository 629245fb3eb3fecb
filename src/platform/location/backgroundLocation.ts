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
  /** Title and text of the notification that is shown during the tracking. */
  notificationTitle: string;
  notificationText: string;
}

export interface Position {
  /** Increases with every position. */
  id: number;
  /** Milliseconds since 1970 at which the position was measured, by the satellites' clock. */
  time: number;
  /** Milliseconds by which the phone's clock was ahead of `time` when the position arrived. */
  lead?: number;
  latitude: number;
  longitude: number;
  /** Metres per second. Unset when the device does not report it. */
  speed?: number;
  /** Metres. */
  accuracy?: number;
  altitude?: number;
  /** Degrees from north. */
  bearing?: number;
}

/** The system keeps the app awake until the promise is settled. */
export type PositionListener = (position: Position) => void | Promise<void>;

const taskName = 'LocationUpdate';
const listeners = new Listeners<Position>();
let lastId = 0;
let lastTime = 0;
let pause: number | undefined;
const pauseOf = (interval = 0) => interval * 0.9;

// At the top level, because the system also starts the app without any screen and then needs the task at once.
defineTask<{ locations?: LocationObject[] }>(taskName, async ({ data }) => {
  if (pause === undefined) {
    // When a position has started the process, only the system knows the interval.
    const kept = await getTaskOptionsAsync<{ timeInterval?: number } | null>(taskName).catch(() => null);
    pause ??= pauseOf(kept?.timeInterval);
  }
  const locations = data?.locations ?? [];
  for (const location of locations) {
    // Some phones ignore the interval and report every second. `Math.abs`, because the clock may have been set back.
    if (Math.abs(location.timestamp - lastTime) < pause) continue;
    lastTime = location.timestamp;
    lastId += 1;
    const position = { id: lastId, ...measured(location), lead: Date.now() - location.timestamp };
    await Promise.all(listeners.tell(position));
  }
});

/** Starts reporting positions, also while the app is closed. A second call changes the options. */
export function startBackgroundLocation(options: TrackingOptions): Promise<void> {
  const { interval, notificationTitle, notificationText } = options;
  pause = pauseOf(interval);
  // In the background Android refuses to start the service that shows the notification. A running one continues.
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
