// All checks for a change: first the quick ones, then the long ones, in parallel if the machine has enough cores. After
// a failure no further step starts.
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { availableParallelism, tmpdir } from 'node:os';
import { join } from 'node:path';
import { run } from './lib/run.mjs';

/** The number of cores that the browsers of the roads use. */
const coresOfRoads = 4;
const spareCores = availableParallelism() - coresOfRoads;
const isSideBySide = spareCores >= 2;

const reports = mkdtempSync(join(tmpdir(), 'corvanta-test-'));
const bundles = { CORVANTA_BUNDLES: join(reports, 'bundles') };
const webBuild = { CORVANTA_WEB_BUILD: join(reports, 'web') };

const quickSteps = [
  { name: 'types', command: 'tsc', args: ['--noEmit'] },
  { name: 'lint', command: 'biome', args: ['check', '.'] },
  { name: 'floors', command: 'node', args: ['scripts/check-floors.mjs'] },
  { name: 'native projects', command: 'node', args: ['scripts/check-native-projects.mjs'] },
];
const withoutBrowser = [
  unitTests(),
  { name: 'bundles', command: 'node', args: ['scripts/check-bundles.mjs'], env: bundles },
  roads('roads on played phones', 'node', ['scripts/play-phones.mjs'], bundles),
];
const onPhones = [
  roads('roads through the running app', 'playwright', ['test', '--project=phone'], webBuild),
];
// After the unit tests, the browsers can use all cores.
const workers = isSideBySide ? [`--workers=${Math.floor(availableParallelism() * 0.75)}`] : [];
const onTablets = [
  roads('the same roads on tablets', 'playwright', ['test', '--project=tablet', ...workers], webBuild),
];

const counts = { passed: 0, failed: 0 };
const failures = [];

await sideBySide(quickSteps.map((step) => [step]));
// The roads on phones have built the app long before those on tablets begin.
await sideBySide(
  isSideBySide
    ? [[...withoutBrowser, ...onTablets], onPhones]
    : [[...withoutBrowser, ...onPhones, ...onTablets]],
);

rmSync(reports, { recursive: true, force: true });
// Only the end of a long output is shown.
for (const { output } of failures) process.stdout.write(output);
if (failures.length > 0) console.log(`\nFailed: ${failures.map(({ name }) => name).join(', ')}`);
console.log(`\n${counts.passed} passed, ${counts.failed} failed`);
process.exitCode = failures.length > 0 ? 1 : 0;

/**
 * Runs the lanes in parallel, and the steps of each lane one after the other. The output of a lane is shown when the
 * lanes before it have ended.
 */
async function sideBySide(lanes) {
  const running = lanes.map((steps) => {
    const lane = { unshown: '', write: (text) => (lane.unshown += text) };
    return Object.assign(lane, { ended: inTurn(steps, (text) => lane.write(text)) });
  });
  for (const lane of running) {
    lane.write = (text) => process.stdout.write(text);
    lane.write(lane.unshown);
    await lane.ended;
  }
}

async function inTurn(steps, write) {
  for (const { name, command, args, env, count } of steps) {
    if (failures.length > 0) return;
    const start = Date.now();
    let output = '';
    const onOutput = (text) => {
      output += text;
      write(text);
    };
    onOutput(`\n--- ${name} ---\n`);
    const isOk = (await run(command, args, { env, onOutput })) === 0;
    const { passed = 0, failed = 0 } = count?.() ?? { passed: isOk ? 1 : 0 };
    counts.passed += passed;
    counts.failed += isOk ? failed : Math.max(failed, 1);
    onOutput(`--- ${name}: ${isOk ? 'ok' : 'FAILED'} after ${Math.round((Date.now() - start) / 1000)} s\n`);
    if (!isOk) failures.push({ name, output });
  }
}

function unitTests() {
  const report = join(reports, 'unit.json');
  const workers = isSideBySide ? [`--maxWorkers=${spareCores}`] : [];
  return {
    name: 'unit and component tests',
    command: 'vitest',
    args: ['run', ...workers, '--reporter=default', '--reporter=json', `--outputFile.json=${report}`],
    count: () => {
      const { numPassedTests, numFailedTests } = readReport(report);
      return { passed: numPassedTests, failed: numFailedTests };
    },
  };
}

/** A step that is run by Playwright. */
function roads(name, command, args, env) {
  const report = join(reports, `${name}.json`);
  return {
    name,
    command,
    // A failing road waits for a long time first. With an app that does not start, all of them together would take an
    // hour.
    args: [...args, '--max-failures=10', '--reporter=list,json'],
    env: { ...env, PLAYWRIGHT_JSON_OUTPUT_NAME: report },
    count: () => {
      const { stats } = readReport(report);
      return { passed: stats?.expected, failed: stats?.unexpected };
    },
  };
}

function readReport(file) {
  try {
    return JSON.parse(readFileSync(file, 'utf8'));
  } catch {
    return {};
  }
}
