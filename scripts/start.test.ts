/*
 * Runs `scripts/start.mjs` as a real process and checks its output and exit code. `start` spawns
 * it on ports from `freePort` or `takePort`, the tests poll what it has printed, and `afterEach`
 * clears up.
 */
import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { type AddressInfo, createServer } from 'node:net';
import { delimiter, resolve } from 'node:path';
import { afterEach, expect, it } from 'vitest';

let app: ChildProcess;
let output = '';

const taken = createServer();

async function takePort(server = createServer()) {
  await once(server.listen(0), 'listening');
  const { port } = server.address() as AddressInfo;
  return { port: String(port), server };
}

/**
 * Port 0 lets the system choose; closing the server frees the port for the app.
 */
async function freePort(): Promise<string> {
  const { port, server } = await takePort();
  server.close();
  return port;
}

async function start(servicesPort: string): Promise<void> {
  // `start.mjs` spawns `tsx` and `expo` by name, so their folder has to be in the PATH.
  const env = {
    ...process.env,
    PATH: [resolve('node_modules/.bin'), process.env.PATH].join(delimiter),
    CORVANTA_APP_PORT: await freePort(),
    CORVANTA_SERVICES_PORT: servicesPort,
  };
  output = '';
  // Detached, it leads its own process group, which `afterEach` can kill as a whole through the
  // negative pid.
  app = spawn(process.execPath, ['scripts/start.mjs'], { env, detached: true });
  for (const stream of [app.stdout, app.stderr]) stream?.on('data', (text) => (output += text));
}

afterEach(() => {
  taken.close();
  // With all that it has started.
  if (app.exitCode === null && app.pid) process.kill(-app.pid, 'SIGKILL');
});

it('`npm start` ends with Ctrl+C, also during its first build', async () => {
  await start(await freePort());
  await expect.poll(() => output).toContain('Ctrl+C ends it');
  // The awaited text is printed after the signal handlers are set, so SIGINT gives exit code 0.
  app.kill('SIGINT');
  await expect.poll(() => app.exitCode).toBe(0);
});

it('`npm start` ends with a reason when the port of the services is taken', async () => {
  // Stays open until `afterEach`.
  const { port } = await takePort(taken);
  await start(port);
  await expect.poll(() => output).toContain(`port ${port} is taken`);
  await expect.poll(() => app.exitCode).toBe(1);
});
