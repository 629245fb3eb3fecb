// Builds the app for the browser and serves it like a web server. The roads run against it. With CORVANTA_WEB_BUILD the
// build is kept in that folder, and taken from there the next time. Port 0 takes any free port.
import { createReadStream, existsSync, mkdtempSync, rmSync, statSync } from 'node:fs';
import { createServer } from 'node:http';
import { tmpdir } from 'node:os';
import { extname, join, normalize } from 'node:path';
import { expoQuietly, run } from './lib/run.mjs';

const port = Number(process.env.CORVANTA_WEB_PORT ?? 8090);
const kept = process.env.CORVANTA_WEB_BUILD;
const folder = kept ?? mkdtempSync(join(tmpdir(), 'corvanta-web-'));

if (!existsSync(join(folder, 'index.html'))) {
  const code = await run('expo', ['export', '--platform', 'web', '--output-dir', folder], {
    env: {
      ...expoQuietly,
      EXPO_PUBLIC_GEOCODING_URL: 'http://localhost:8787',
      EXPO_PUBLIC_GEOCODING_TOKEN: 'local',
    },
  });
  if (code !== 0) process.exit(code);
}
if (!kept) {
  process.on('exit', () => rmSync(folder, { recursive: true, force: true }));
  for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit(0));
}

const types = {
  '.html': 'text/html',
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.json': 'application/json',
  '.wasm': 'application/wasm',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.ttf': 'font/ttf',
  '.ico': 'image/x-icon',
};

const server = createServer((request, response) => {
  const path = normalize(decodeURIComponent(new URL(request.url ?? '/', 'http://localhost').pathname));
  const wanted = join(folder, path);
  const isFile = wanted.startsWith(folder) && existsSync(wanted) && statSync(wanted).isFile();
  const file = isFile ? wanted : join(folder, 'index.html');
  response.writeHead(200, { 'Content-Type': types[extname(file)] ?? 'application/octet-stream' });
  createReadStream(file).pipe(response);
});
// The browser closes idle connections. If a busy server did, it could cut off the next request.
server.keepAliveTimeout = 0;
server.listen(port, () => console.log(`The app is served at http://localhost:${server.address().port}`));
