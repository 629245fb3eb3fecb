// Generates the Android and iOS projects in a folder of their own: shows that the native settings hold together.
import { cpSync, mkdtempSync, rmSync, symlinkSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { expoQuietly, run } from './lib/run.mjs';

const folder = mkdtempSync(join(tmpdir(), 'corvanta-native-'));
for (const name of ['package.json', 'app.json', 'app.config.js', 'index.ts', 'assets']) {
  cpSync(name, join(folder, name), { recursive: true });
}
symlinkSync(resolve('node_modules'), join(folder, 'node_modules'), 'junction');

const args = ['prebuild', '--no-install', '--clean'];
const code = await run('expo', args, { cwd: folder, env: { ...expoQuietly, EXPO_NO_GIT_STATUS: '1' } });
rmSync(folder, { recursive: true, force: true });
process.exitCode = code;
