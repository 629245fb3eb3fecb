// Builds the bundles of both phones. The bundle for the browser is built for the roads. Fails when a module is missing
// on a platform, or when its engine does not support the syntax. With CORVANTA_BUNDLES the bundles are kept in that
// folder.
import { mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { exportBundles } from './lib/bundles.mjs';
import { run } from './lib/run.mjs';

const phones = ['android', 'ios'];
const compilers = { linux: 'linux64-bin/hermesc', darwin: 'osx-bin/hermesc', win32: 'win64-bin/hermesc.exe' };
const compiler = resolve('node_modules/hermes-compiler/hermesc', compilers[process.platform]);

const kept = process.env.CORVANTA_BUNDLES;
const folder = kept ?? mkdtempSync(join(tmpdir(), 'corvanta-bundles-'));
const code = (await exportBundles(folder, phones)) || (await Promise.all(phones.map(compile))).find(Boolean);
if (!kept) rmSync(folder, { recursive: true, force: true });
process.exitCode = code ?? 0;

function compile(platform) {
  const scripts = join(folder, '_expo/static/js', platform);
  const bundle = join(scripts, readdirSync(scripts)[0]);
  return run(compiler, ['-w', '-O0', '-emit-binary', '-out', join(folder, `${platform}.hbc`), bundle]);
}
