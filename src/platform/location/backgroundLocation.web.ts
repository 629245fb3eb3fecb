import { Listeners } from '../Listeners';
import type { Position, PositionListener, TrackingOptions } from './backgroundLocation';

const listeners = new Listeners<Position>();
const options = { enableHighAccuracy: true };
let watch: number | undefined;
let timer: ReturnType<typeof setInterval> | undefined;
let pause = 0;
let lastId = 0;
let lastTime = 0;

/** A page receives positions only while it is open. */
export async function startBackgroundLocation({ interval }: TrackingOptions): Promise<void> {
  await stopBackgroundLocation();
  pause = interval * 0.9;
  watch = navigator.geolocation?.watchPosition(report, () => undefined, options);
  timer = setInterval(askForPosition, interval);
  askForPosition();
}

export async function stopBackgroundLocation(): Promise<void> {
  if (watch !== undefined) navigator.geolocation.clearWatch(watch);
  clearInterval(timer);
  watch = undefined;
  timer = undefined;
}

export const isBackgroundLocationRunning = async (): Promise<boolean> => timer !== undefined;

export function onPosition(listener: PositionListener): () => void {
  return listeners.add(listener);
}

/** A browser may report nothing while the position stays the same, but the app has to know that the vehicle stands. */
function askForPosition(): void {
  if (isTooSoon(Date.now())) return;
  navigator.geolocation?.getCurrentPosition(report, () => undefined, options);
}

/** `Math.abs`, because the clock may have been set back. */
function isTooSoon(time: number): boolean {
  return Math.abs(time - lastTime) < pause;
}

function report({ timestamp, coords }: GeolocationPosition): void {
  // The tracking may have ended before the answer arrives.
  if (timer === undefined || isTooSoon(timestamp)) return;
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
    // `heading` is NaN while the device stands still.
    bearing: Number.isNaN(coords.heading) ? undefined : (coords.heading ?? undefined),
  };
  listeners.tell(position);
}
