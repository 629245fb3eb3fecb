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
const linked = code === 0 ? await linkedModules() : [];
const isDataBackedUp = code === 0 && !linked.some(runsAtLaunch('BackupExclusion'));
if (isDataBackedUp) console.error("An iPhone's backup would take the app's data to another phone.");
const strangers = linked.filter(isOfAnotherExpo);
for (const { packageName, packageVersion: version } of strangers)
  console.error(`${packageName} ${version} is made for another release of Expo. Name it in package.json.`);
rmSync(folder, { recursive: true, force: true });
process.exitCode = code || unwanted.length + Number(isDataBackedUp) + strangers.length;

/** The native modules that the generated project links into the app of an iPhone. */
async function linkedModules() {
  let found = '';
  const onOutput = (text) => {
    found += text;
  };
  const search = ['resolve', '--platform', 'apple', '--json'];
  await run('expo-modules-autolinking', search, { cwd: folder, onOutput });
  return JSON.parse(found).modules;
}

function runsAtLaunch(name) {
  return ({ appDelegateSubscribers }) => appDelegateSubscribers.includes(name);
}

/** `npm update` takes the newest release of a module that another package needs in any version. */
function isOfAnotherExpo({ packageName, packageVersion }) {
  const majorOf = (version) => /\d+/.exec(version)?.[0];
  const fitting = JSON.parse(readFileSync('node_modules/expo/bundledNativeModules.json', 'utf8'))[
    packageName
  ];
  return fitting !== undefined && majorOf(packageVersion) !== majorOf(fitting);
}

function permissionsOf(project) {
  const manifest = readFileSync(join(project, 'android/app/src/main/AndroidManifest.xml'), 'utf8');
  return [...manifest.matchAll(/<uses-permission android:name="android\.permission\.(\w+)"([^>]*)>/g)]
    .filter(([, , rest]) => !rest.includes('tools:node="remove"'))
    .map(([, name]) => name);
}
