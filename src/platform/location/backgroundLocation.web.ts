import { Listeners } from '../Listeners';
import type { Position, PositionListener, TrackingOptions } from './backgroundLocation';

const listeners = new Listeners<Position>();
const options = { enableHighAccuracy: true };
let watch: number | undefined;
let timer: ReturnType<typeof setInterval> | undefined;
let pause = 0;
let lastId = 0;
let lastTime = 0;

/** A page has positions only while it is open. */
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

/** A browser may say nothing as long as nothing changes, and that a vehicle stands is worth knowing. */
function askForPosition(): void {
  if (isTooSoon(Date.now())) return;
  navigator.geolocation?.getCurrentPosition(report, () => undefined, options);
}

/** A clock that was set back must not silence the positions. */
function isTooSoon(time: number): boolean {
  return Math.abs(time - lastTime) < pause;
}

function report({ timestamp, coords }: GeolocationPosition): void {
  // An answer may come when nobody wants it any more.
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
    // A device that stands still has no direction.
    bearing: Number.isNaN(coords.heading) ? undefined : (coords.heading ?? undefined),
  };
  listeners.tell(position);
}
