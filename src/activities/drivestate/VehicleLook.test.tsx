import { act, cleanup, render, screen } from '@testing-library/react';
import { OverlayHost } from 'component-kit/overlay/OverlayHost';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { store } from '@/core/store/store';
import { setSlices } from '@/core/store/testing/setSlices';
import { TrackingModule } from './TrackingModule';
import { VehicleLook } from './VehicleLook';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  cleanup();
  TrackingModule.stopTracking();
  vi.useRealTimers();
});

it('a driver who taps right after opening the app sees that it counts, until the vehicle has been looked at', async () => {
  const location = { latitude: 52, longitude: 5, speed: 0, time: Date.now() - 180_000 };
  setSlices(store, { driveState: { location } });
  render(
    <OverlayHost>
      <VehicleLook />
    </OverlayHost>,
  );
  TrackingModule.startTracking();
  expect(screen.queryByRole('progressbar')).toBeNull();
  let hasBegun = false;
  await act(async () => void TrackingModule.vehicleStands()?.then(() => (hasBegun = true)));
  expect(screen.getByRole('progressbar')).toBeTruthy();
  expect(hasBegun).toBe(false);
  await vi.waitFor(async () => {
    await act(async () => void (await vi.advanceTimersByTimeAsync(500)));
    expect(hasBegun).toBe(true);
  });
  expect(screen.queryByRole('progressbar')).toBeNull();
});
