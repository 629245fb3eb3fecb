import { afterEach, expect, test, vi } from 'vitest';
import { onPosition, startBackgroundLocation, stopBackgroundLocation } from './backgroundLocation.web';

afterEach(() => {
  vi.unstubAllGlobals();
});

test('positions come at their interval, also after the clock was set back', async () => {
  let report = (_: object) => {};
  vi.stubGlobal('navigator', {
    geolocation: {
      watchPosition: (listener: typeof report) => {
        report = listener;
        return 1;
      },
      getCurrentPosition: () => undefined,
      clearWatch: () => undefined,
    },
  });
  const times: number[] = [];
  const stopListening = onPosition(({ time }) => void times.push(time));
  await startBackgroundLocation({ interval: 2000, notificationTitle: '', notificationText: '' });
  const hour = 3_600_000;
  for (const timestamp of [5 * hour, 5 * hour + 1000, 4 * hour, 4 * hour + 1000, 4 * hour + 2000]) {
    report({ timestamp, coords: { latitude: 52, longitude: 5, accuracy: 5 } });
  }
  await stopBackgroundLocation();
  stopListening();
  expect(times).toEqual([5 * hour, 4 * hour, 4 * hour + 2000]);
});
