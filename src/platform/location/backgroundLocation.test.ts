import { expect, it, vi } from 'vitest';
import { onPosition } from './backgroundLocation.ts';

const system = vi.hoisted(() => ({ task: async (_: object) => {} }));

vi.mock('expo-location', () => ({}));
vi.mock('expo-task-manager', () => ({
  defineTask: (_name: string, task: typeof system.task) => Object.assign(system, { task }),
  getTaskOptionsAsync: async () => ({ timeInterval: 5000 }),
}));

it('a process that a position has started keeps to the interval of the one before', async () => {
  const times: number[] = [];
  onPosition(({ time }) => void times.push(time));
  const locations = [60_000, 61_000, 62_000, 65_000].map((timestamp) => ({ timestamp, coords: {} }));
  await system.task({ data: { locations } });
  expect(times).toEqual([60_000, 65_000]);
});
