import type { Page } from '@playwright/test';
import { letTimePass, takeTheClock } from './letTimePass';

const moved = 'vehicle-moved';

/** To be called before the app is opened. Takes over the clock and the positions: a browser reports no speed. */
export async function takeTheWheel(page: Page): Promise<void> {
  await takeTheClock(page);
  await page.addInitScript((event) => {
    const listeners = new Map<number, PositionCallback>();
    let position = { timestamp: Date.now(), coords: { latitude: 52, longitude: 5, accuracy: 5, speed: 0 } };
    const geolocation = {
      getCurrentPosition: (listener: PositionCallback) => listener(position as GeolocationPosition),
      watchPosition(listener: PositionCallback) {
        listeners.set(listeners.size + 1, listener);
        return listeners.size;
      },
      clearWatch: (id: number) => listeners.set(id, () => undefined),
    };
    Object.defineProperty(navigator, 'geolocation', { value: geolocation });
    window.addEventListener(event, ({ detail }: CustomEventInit) => {
      const { timestamp, ...coords } = detail;
      position = { timestamp, coords: { ...position.coords, ...coords } };
      for (const listener of listeners.values()) listener(position as GeolocationPosition);
    });
  }, moved);
}

/** Minutes between two positions of a moving vehicle. */
const longestGap = 4;
const speeds = new WeakMap<Page, number>();

/** Drives on to the latitude, with the given speed (km/h) at the end. Returns the time of the arrival. */
export async function driveOn(page: Page, minutes: number, speed: number, latitude: number): Promise<string> {
  let left = minutes;
  for (; speeds.get(page) && left > longestGap; left -= longestGap) {
    await letTimePass(page, longestGap * 60_000);
    await tellPosition(page, {});
  }
  await letTimePass(page, left * 60_000);
  speeds.set(page, speed);
  return tellPosition(page, { speed: speed / 3.6, latitude });
}

function tellPosition(page: Page, news: Partial<GeolocationCoordinates>): Promise<string> {
  return page.evaluate(
    ([event, detail]) => {
      const timestamp = Date.now();
      window.dispatchEvent(new CustomEvent(event, { detail: { ...detail, timestamp } }));
      return new Date(timestamp).toISOString();
    },
    [moved, news] as const,
  );
}
