// Installs the packages when they are missing or older than the lock file. Uses only Node.js itself, because it runs
// before anything is installed.
import { spawnSync } from 'node:child_process';
import { existsSync, statSync } from 'node:fs';

const installed = 'node_modules/.package-lock.json';
const isCurrent =
  existsSync(installed) && statSync(installed).mtimeMs >= statSync('package-lock.json').mtimeMs;

if (!isCurrent) {
  console.log('Installing packages ...');
  // Uses npm's cache where possible, so that it also works offline. Shows only errors: an older Node.js causes a
  // hundred warnings, but the packages include a newer one.
  const { status } = spawnSync('npm', ['ci', '--prefer-offline', '--loglevel=error'], {
    stdio: ['ignore', 'inherit', 'inherit'],
    shell: process.platform === 'win32',
  });
  if (status !== 0) {
    console.error('The packages could not be installed; see above.');
    process.exit(status ?? 1);
  }
}
