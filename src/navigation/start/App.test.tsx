import { expect, it, vi } from 'vitest';
import { store } from '@/core/store/store';

it('knows the kind of device even if a position has woken the process before there was a screen', async () => {
  await vi.waitFor(() => expect(store.getState()._persist.rehydrated).toBe(true));
  expect(store.getState().device.deviceType).not.toBe('phone');
  await import('./App');
  expect(store.getState().device.deviceType).toBe('phone');
});
