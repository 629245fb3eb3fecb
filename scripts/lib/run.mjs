import { spawn } from 'node:child_process';

/**
 * Runs a program of `node_modules/.bin`; resolves with its exit code. Its output is shown, unless `onOutput` takes it.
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

/** Expo's commands ask the network for versions and telemetry unless told not to. */
export const expoQuietly = { EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', CI: '1' };
