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

async function walk(seed: number, drivers: typeof crew, unrest?: number): Promise<void> {
  const taken = new ShiftWalk(folder, services, drivers, diceOf(seed), unrest);
  try {
    await tellIfFailed(taken, () => taken.go(25));
  } finally {
    await taken.end();
    services.switches.reset();
  }
}

it.each(walkSeeds(8))(
  'no driver is signed out at work, and the office has his true vehicle: walk %i',
  (seed) => walk(seed, crew),
);

it.each(walkSeeds(8))(
  'a shift ends with the last work of a driver whose vehicle is taken, and not with his way home: walk %i',
  // On the older platform, where a colleague only needs the code of the vehicle.
  (seed) => walk(seed, crew.slice(0, 1), 80),
);
