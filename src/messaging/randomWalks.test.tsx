import { cleanup } from '@testing-library/react';
import { afterEach, beforeAll, expect, it, vi } from 'vitest';
import { startLog, takeLog } from '@/core/logging/testing/startLog';
import { diceOf, tellIfFailed, walkSeeds } from '@/core/testing/randomWalks';
import { Walk } from './testing/Walk';

const moves = 60;

beforeAll(startLog);
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

it.each(walkSeeds(20))(
  'a driver sees what the office holds, with his own pictures: walk %i',
  async (seed) => {
    const walk = new Walk(diceOf(seed));
    await tellIfFailed(walk, () => walk.go(moves));
    expect(walk.story.length).toBeGreaterThan(moves);
    const written = /Gate 4|At gate 4|Arrived|Damaged/;
    expect(await takeLog(written), 'what the log has of the messages').toEqual([]);
  },
);
