import { spawn } from 'node:child_process';

/**
 * Runs a program from `node_modules/.bin`, and resolves to its exit code. `onOutput` gets the output instead of the
 * console.
 */
export function run(command, args, { env = {}, cwd, onOutput } = {}) {
  const output = onOutput ? 'pipe' : 'inherit';
  return new Promise((resolve, reject) => {
    const child = spawn(command, args, {
      cwd,
      env: { ...process.env, ...env },
      stdio: ['ignore', output, output],
      shell: process.platform === 'win32',
    });
    for (const stream of [child.stdout, child.stderr]) stream?.setEncoding('utf8').on('data', onOutput);
    child.on('error', reject);
    child.on('close', (code) => resolve(code ?? 1));
  });
}

/** Otherwise Expo's commands look for new versions and send telemetry. */
export const expoQuietly = { EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', CI: '1' };
