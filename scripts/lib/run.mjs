import { spawn } from 'node:child_process';

/** Runs a program of `node_modules/.bin` with its output shown; resolves with its exit code. */
export function run(command, args, { env = {}, cwd } = {}) {
  return new Promise((resolve, reject) => {
    const child = spawn(command, args, {
      cwd,
      env: { ...process.env, ...env },
      stdio: ['ignore', 'inherit', 'inherit'],
      shell: process.platform === 'win32',
    });
    child.on('error', reject);
    child.on('close', (code) => resolve(code ?? 1));
  });
}

/** Expo's commands ask the network for versions and telemetry unless told not to. */
export const expoQuietly = { EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', CI: '1' };
