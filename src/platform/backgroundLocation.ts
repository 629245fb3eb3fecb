import {
  Accuracy,
  hasStartedLocationUpdatesAsync,
  type LocationObject,
  startLocationUpdatesAsync,
  stopLocationUpdatesAsync,
} from 'expo-location';
import { defineTask } from 'expo-task-manager';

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
  /** Milliseconds since 1970. */
  time: number;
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

const taskName = 'LocationUpdate';
const listeners = new Set<(position: Position) => void>();
let lastId = 0;

// The system also starts this without any screen, so it must be known as soon as the app's code is loaded.
defineTask<{ locations?: LocationObject[] }>(taskName, async ({ data }) => {
  for (const location of data?.locations ?? []) {
    const position = toPosition(location);
    for (const listener of [...listeners]) listener(position);
  }
});

/** Starts reporting positions, also while the app is closed; called again, it takes over the new options. */
export function startBackgroundLocation(options: TrackingOptions): Promise<void> {
  const { interval, notificationTitle, notificationText } = options;
  return startLocationUpdatesAsync(taskName, {
    accuracy: Accuracy.High,
    timeInterval: interval,
    distanceInterval: 0,
    foregroundService: { notificationTitle, notificationBody: notificationText },
  });
}

export async function stopBackgroundLocation(): Promise<void> {
  if (await isBackgroundLocationRunning()) await stopLocationUpdatesAsync(taskName);
}

export function isBackgroundLocationRunning(): Promise<boolean> {
  return hasStartedLocationUpdatesAsync(taskName);
}

export function onPosition(listener: (position: Position) => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

function toPosition({ timestamp, coords }: LocationObject): Position {
  lastId += 1;
  return {
    id: lastId,
    time: timestamp,
    latitude: coords.latitude,
    longitude: coords.longitude,
    speed: known(coords.speed),
    accuracy: known(coords.accuracy),
    altitude: coords.altitude ?? undefined,
    bearing: known(coords.heading),
  };
}

/** Devices report what they cannot measure as null or below zero. */
function known(value: number | null): number | undefined {
  return value === null || value < 0 ? undefined : value;
}
