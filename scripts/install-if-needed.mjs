// Installs the packages when they are missing or older than the lock file. Plain Node.js, no packages:
// it runs before anything is installed.
import { spawnSync } from 'node:child_process';
import { existsSync, statSync } from 'node:fs';

const installed = 'node_modules/.package-lock.json';
const isCurrent =
  existsSync(installed) && statSync(installed).mtimeMs >= statSync('package-lock.json').mtimeMs;

if (!isCurrent) {
  console.log('Installing packages ...');
  // Packages that were fetched before are taken from npm's own cache, so that this works offline too.
  // Only errors are shown: a hundred warnings say that an older Node.js does not suit, but a newer one comes along.
  const { status } = spawnSync('npm', ['ci', '--prefer-offline', '--loglevel=error'], {
    stdio: ['ignore', 'inherit', 'inherit'],
    shell: process.platform === 'win32',
  });
  if (status !== 0) {
    console.error('The packages could not be installed; see above.');
    process.exit(status ?? 1);
  }
}
