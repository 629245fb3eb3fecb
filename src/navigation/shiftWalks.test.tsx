import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, it } from 'vitest';
import { diceOf, tellIfFailed, walkSeeds } from '@/core/testing/randomWalks';
import drivers from '~/services/data/drivers.json';
import { type RunningServices, startServices } from '~/services/startServices';
import { ShiftWalk } from './testing/shiftwalk/ShiftWalk';

const crew = drivers.filter(({ name }) => /^(Anna|Ben|Carla)/.test(name));

let services: RunningServices;
let folder: string;
beforeAll(async () => {
  services = await startServices();
  folder = mkdtempSync(join(tmpdir(), 'corvanta-shifts-'));
});
afterAll(async () => {
  await services.stop();
  rmSync(folder, { recursive: true, force: true });
});

it.each(walkSeeds(8))(
  'no driver is signed out at work, and the office has his true vehicle: walk %i',
  async (seed) => {
    const dice = diceOf(seed);
    const walk = new ShiftWalk(folder, services, crew, dice);
    try {
      await tellIfFailed(walk, () => walk.go(25));
    } finally {
      await walk.end();
      services.switches.reset();
    }
  },
);
