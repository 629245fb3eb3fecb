// Generates the Android and iOS projects in a temporary folder, to check that the native settings fit together.
import { cpSync, mkdtempSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { expoQuietly, run } from './lib/run.mjs';

/** Packages add these by default, and the store refuses some of them. */
const unneededPermissions = [
  'READ_PHONE_STATE',
  'SYSTEM_ALERT_WINDOW',
  'READ_MEDIA_IMAGES',
  'READ_MEDIA_VIDEO',
];

const folder = mkdtempSync(join(tmpdir(), 'corvanta-native-'));
for (const name of ['package.json', 'app.json', 'app.config.js', 'index.ts', 'assets', 'modules']) {
  cpSync(name, join(folder, name), { recursive: true });
}
symlinkSync(resolve('node_modules'), join(folder, 'node_modules'), 'junction');

const args = ['prebuild', '--no-install', '--clean'];
const code = await run('expo', args, { cwd: folder, env: { ...expoQuietly, EXPO_NO_GIT_STATUS: '1' } });
const unwanted = code === 0 ? permissionsOf(folder).filter((name) => unneededPermissions.includes(name)) : [];
for (const name of unwanted) console.error(`The Android app asks for ${name}, which nothing needs.`);
const isDataBackedUp = code === 0 && !(await launchesOnIos()).includes('BackupExclusion');
if (isDataBackedUp) console.error("An iPhone's backup would take the app's data to another phone.");
rmSync(folder, { recursive: true, force: true });
process.exitCode = code || unwanted.length + Number(isDataBackedUp);

/** The native code that runs at the launch of the app on an iPhone, as found in the generated project. */
async function launchesOnIos() {
  let found = '';
  const onOutput = (text) => {
    found += text;
  };
  const search = ['resolve', '--platform', 'apple', '--json'];
  await run('expo-modules-autolinking', search, { cwd: folder, onOutput });
  return JSON.parse(found).modules.flatMap(({ appDelegateSubscribers }) => appDelegateSubscribers);
}

function permissionsOf(project) {
  const manifest = readFileSync(join(project, 'android/app/src/main/AndroidManifest.xml'), 'utf8');
  return [...manifest.matchAll(/<uses-permission android:name="android\.permission\.(\w+)"([^>]*)>/g)]
    .filter(([, , rest]) => !rest.includes('tools:node="remove"'))
    .map(([, name]) => name);
}
