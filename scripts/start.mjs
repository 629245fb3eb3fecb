// Runs all of Corvanta on this machine: the simulated outside services, and the app in the browser.
import { spawn } from 'node:child_process';
import { createServer } from 'node:net';
import { buildAhead } from './lib/buildAhead.mjs';

const shell = process.platform === 'win32';
const servicesPort = process.env.CORVANTA_SERVICES_PORT;
const servicesUrl = `http://localhost:${servicesPort ?? 8787}`;
const env = {
  EXPO_OFFLINE: '1',
  EXPO_NO_TELEMETRY: '1',
  ...(servicesPort && { EXPO_PUBLIC_LOCAL_SERVICES: servicesUrl }),
  // The services also know the addresses of the places on the demo drivers' trips.
  EXPO_PUBLIC_GEOCODING_URL: servicesUrl,
  EXPO_PUBLIC_GEOCODING_TOKEN: 'local',
  ...process.env,
};
const port = process.env.CORVANTA_APP_PORT ?? '8081';

if (await isTaken(port)) {
  console.error(`The app can't start: port ${port} is taken; CORVANTA_APP_PORT names another`);
  process.exit(1);
}

// Without a terminal, because Expo would cover the list of demo drivers with a QR code for Expo Go, which cannot run
// this app.
const options = { stdio: ['ignore', 'pipe', 'inherit'], shell, env };
const children = [
  spawn('tsx', ['services/main.ts'], options),
  spawn('expo', ['start', '--web', '--port', port], options),
];

let isStopping = false;
function stop(code) {
  if (isStopping) return;
  isStopping = true;
  for (const child of children) child.kill();
  process.exitCode = code;
}

for (const child of children) {
  child.stdout.pipe(process.stdout);
  child.on('error', (error) => {
    console.error(error.message);
    stop(1);
  });
  child.on('exit', (code) => stop(code ?? 0));
}
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => stop(0));

void buildAhead(`http://localhost:${port}`);

// An editor that stops `npm start` only ends npm. This process has to end too, or it would keep the ports.
const parent = process.ppid;
setInterval(() => process.ppid !== parent && stop(0), 1000).unref();

console.log(
  `Corvanta opens in the browser at http://localhost:${port}. Its first build takes a while; Ctrl+C ends it.`,
);

function isTaken(port) {
  return new Promise((resolve) => {
    const server = createServer();
    server.once('error', ({ code }) => resolve(code === 'EADDRINUSE'));
    server.listen(Number(port), () => server.close(() => resolve(false)));
  });
}
