// Builds what the browser and both phones would load. A module that only one of them lacks shows here.
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expoQuietly, run } from './lib/run.mjs';

const folder = mkdtempSync(join(tmpdir(), 'corvanta-bundles-'));
const platforms = ['web', 'android', 'ios'].flatMap((platform) => ['--platform', platform]);
const code = await run('expo', ['export', ...platforms, '--output-dir', folder], { env: expoQuietly });
rmSync(folder, { recursive: true, force: true });
process.exitCode = code;
