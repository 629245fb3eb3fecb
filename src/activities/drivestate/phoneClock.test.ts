import { expect, it } from 'vitest';
import { type PhoneClock, readClock } from './phoneClock';

const minute = 60_000;

/** In minutes: the leads of positions that are measured once a minute, and how far the clock is ahead in the end. */
it.each<[what: string, leads: number[], error: number | undefined]>([
  ['is right', [0.1], 0],
  ['may be right, and the phone remembers the night', [480], undefined],
  ['is right after all', [480, 0], 0],
  ['is ahead', [60, 60], 60],
  ['is ahead, and the phone has remembered the night', [480, 60], 60],
  ['is behind', [-60], -60],
  ['is right, and positions were held back', [0, 100, 99, 98, 97, 96, 95, 94], 0],
  ['is ahead, and positions were held back', [60, 60, 160, 159, 158, 157, 156], 60],
  ['is behind, and positions were held back', [-60, 2, 1, 0, -1], -60],
  ['was put forward a moment ago', [0, 60], 0],
  ['was put forward a while ago', [0, 60, 60, 60], 60],
  ['was put back', [60, 60, 0], 0],
])('a clock that %s', (_what, leads, error) => {
  let clock: PhoneClock | undefined;
  for (const [index, lead] of leads.entries()) clock = readClock(index * minute, lead * minute, clock);
  expect(clock?.error).toBe(error && error * minute);
});
