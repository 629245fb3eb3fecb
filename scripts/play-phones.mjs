// Runs the roads of e2e/phones with the phones' bundles: those in CORVANTA_BUNDLES, or new ones. Passes its arguments
// to Playwright, such as `--project ios`.
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { exportBundles } from './lib/bundles.mjs';
import { run } from './lib/run.mjs';

const built = process.env.CORVANTA_BUNDLES;
const folder = built ?? mkdtempSync(join(tmpdir(), 'corvanta-bundles-'));
const walk = () =>
  run('playwright', ['test', '--config', 'e2e/phones', ...process.argv.slice(2)], {
    env: { CORVANTA_BUNDLES: folder },
  });

process.exitCode = (!built && (await exportBundles(folder, ['android', 'ios']))) || (await walk());
if (!built) rmSync(folder, { recursive: true, force: true });
