import type { Position, TrackingOptions } from './backgroundLocation';

const listeners = new Set<(position: Position) => void>();
let watch: number | undefined;
let lastId = 0;
let lastTime = 0;

/** A page has positions only while it is open. */
export async function startBackgroundLocation({ interval }: TrackingOptions): Promise<void> {
  await stopBackgroundLocation();
  watch = navigator.geolocation?.watchPosition(
    ({ timestamp, coords }) => {
      if (timestamp - lastTime < interval) return;
      lastTime = timestamp;
      lastId += 1;
      const position: Position = {
        id: lastId,
        time: timestamp,
        latitude: coords.latitude,
        longitude: coords.longitude,
        speed: coords.speed ?? undefined,
        accuracy: coords.accuracy,
        altitude: coords.altitude ?? undefined,
        bearing: coords.heading ?? undefined,
      };
      for (const listener of [...listeners]) listener(position);
    },
    () => undefined,
    { enableHighAccuracy: true },
  );
}

export async function stopBackgroundLocation(): Promise<void> {
  if (watch !== undefined) navigator.geolocation.clearWatch(watch);
  watch = undefined;
}

export const isBackgroundLocationRunning = async (): Promise<boolean> => watch !== undefined;

export function onPosition(listener: (position: Position) => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}
