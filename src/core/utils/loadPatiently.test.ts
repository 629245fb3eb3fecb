import { expect, it, vi } from 'vitest';
import { loadPatiently } from './loadPatiently';

it('asks again until the code is there', async () => {
  vi.useFakeTimers();
  const getModule = vi.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValue('code');
  const loaded = loadPatiently(getModule);
  await vi.advanceTimersByTimeAsync(1000);
  expect(await loaded).toBe('code');
  vi.useRealTimers();
});
