import { expect, it } from 'vitest';
import { diceOf, tellIfFailed, walkSeeds } from '@/core/testing/randomWalks';
import { Shift } from './testing/conversing/Shift';

it.each(walkSeeds(5))(
  'after any shift two drivers and the office hold the same messages, marks and counts: %i',
  async (seed) => {
    const shift = new Shift(diceOf(seed));
    await tellIfFailed(shift, async () => {
      await shift.begin();
      await shift.work(60);
      await shift.signOutOf(shift.someDevice);
      await shift.rest();
    });
    expect(shift.story.length).toBeGreaterThanOrEqual(60);
  },
);
