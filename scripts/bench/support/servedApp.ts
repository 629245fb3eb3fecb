import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';

const firstPort = Number(process.env.CORVANTA_WEB_PORT ?? 8090);
const ports = { app: firstPort + 100, empty: firstPort + 200 };
export const textOfEmptyApp = 'Welcome';

let app: Promise<string> | undefined;
let emptyApp: Promise<string> | undefined;

/** The address of the built app. It is built once, and served until all results are there. */
export function servedApp(): Promise<string> {
  app ??= serve(ports.app);
  return app;
}

/** The address of a page that only shows a text, built with the same packages and bundler. */
export function servedEmptyApp(): Promise<string> {
  emptyApp ??= buildEmptyApp().then((folder) => serve(ports.empty, folder));
  return emptyApp;
}

async function buildEmptyApp(): Promise<string> {
  // Inside the project, so that the bundler finds the packages.
  const folder = mkdtempSync(resolve('node_modules', '.bench-empty-'));
  process.on('exit', () => rmSync(folder, { recursive: true, force: true }));
  const files = {
    'package.json': '{ "name": "empty", "version": "1.0.0", "main": "index.js" }',
    'app.json': '{ "expo": { "name": "Empty", "slug": "empty", "web": { "output": "single" } } }',
    'metro.config.js': `
      const config = require('expo/metro-config').getDefaultConfig(__dirname);
      config.watchFolders = [require('node:path').resolve(__dirname, '..', '..')];
      module.exports = config;`,
    'index.js': `
      import { registerRootComponent } from 'expo';
      import { createElement } from 'react';
      import { Text } from 'react-native';
      registerRootComponent(() => createElement(Text, null, '${textOfEmptyApp}'));`,
  };
  for (const [name, text] of Object.entries(files)) writeFileSync(join(folder, name), text);
  const bundler = spawn('expo', ['export', '--platform', 'web', '--output-dir', 'dist'], {
    cwd: folder,
    env: { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', CI: '1' },
    stdio: 'ignore',
  });
  const [code] = await once(bundler, 'close');
  if (code !== 0) throw new Error('The empty app cannot be built');
  return join(folder, 'dist');
}

/** Without a folder the script builds the app first. */
async function serve(port: number, folder = process.env.CORVANTA_WEB_BUILD): Promise<string> {
  const server = spawn(process.execPath, ['scripts/serve-web.mjs'], {
    env: { ...process.env, CORVANTA_WEB_PORT: String(port), ...(folder && { CORVANTA_WEB_BUILD: folder }) },
    stdio: 'ignore',
  });
  process.on('exit', () => server.kill());
  const address = `http://localhost:${port}`;
  for (const end = Date.now() + 180_000; Date.now() < end; ) {
    const answer = await fetch(address).catch(() => undefined);
    if (answer?.ok) return address;
    if (server.exitCode !== null) break;
    await new Promise((wait) => setTimeout(wait, 300));
  }
  throw new Error(`Nothing is served at ${address}`);
}
