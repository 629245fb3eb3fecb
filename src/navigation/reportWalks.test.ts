import { afterEach, beforeEach, test } from 'vitest';
import { bffTimes } from '@/core/bff/bffTimes';
import { type Backend, startBackend } from '@/core/bff/testing/startBackend';
import { environments } from '@/core/environments/environments';
import { diceOf, tellIfFailed, walkSeeds } from '@/core/testing/randomWalks';
import { deleteDatabase } from '@/platform/storage/database';
import { ReportWalk } from './testing/ReportWalk';

let backend: Backend;
beforeEach(async () => {
  backend = await startBackend();
  Object.assign(environments[0], { driverBFF: backend.address });
  Object.assign(bffTimes, { retryWait: 1, nextTryAfter: 5, nextTryOfFailed: 15 });
});
afterEach(async () => {
  await backend.stop();
  await deleteDatabase('bffQueue.db');
});

test.each(walkSeeds(40))('reports arrive in order, even if others answer: walk %i', async (seed) => {
  const walk = new ReportWalk(backend, diceOf(seed));
  try {
    await tellIfFailed(walk, () => walk.go());
  } finally {
    await walk.endApp();
  }
});
