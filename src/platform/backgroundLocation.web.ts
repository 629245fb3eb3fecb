import type { PositionListener, TrackingOptions } from './backgroundLocation';

const listeners = new Set<PositionListener>();
let timer: ReturnType<typeof setInterval> | undefined;
let lastId = 0;
let lastTime = 0;

/** A page has positions only while it is open. It asks for each: a browser reports by itself only what changes. */
export async function startBackgroundLocation({ interval }: TrackingOptions): Promise<void> {
  await stopBackgroundLocation();
  timer = setInterval(askForPosition, interval);
  askForPosition();
}

export async function stopBackgroundLocation(): Promise<void> {
  clearInterval(timer);
  timer = undefined;
}

export const isBackgroundLocationRunning = async (): Promise<boolean> => timer !== undefined;

export function onPosition(listener: PositionListener): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

function askForPosition(): void {
  navigator.geolocation?.getCurrentPosition(report, () => undefined, {
    enableHighAccuracy: true,
    timeout: 30_000,
  });
}

function report({ timestamp, coords }: GeolocationPosition): void {
  // An answer may come after the next one, or after the last one that was wanted.
  if (timer === undefined || timestamp <= lastTime) return;
  lastTime = timestamp;
  lastId += 1;
  const { latitude, longitude, accuracy } = coords;
  const position = {
    id: lastId,
    time: timestamp,
    latitude,
    longitude,
    accuracy,
    speed: coords.speed ?? undefined,
    altitude: coords.altitude ?? undefined,
    // Nobody who stands has a direction.
    bearing: Number.isNaN(coords.heading) ? undefined : (coords.heading ?? undefined),
  };
  for (const listener of [...listeners]) void listener(position);
}
