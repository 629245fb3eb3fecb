// Everything that must hold before a change lands, quickest first; the first failure ends the run.
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { run } from './lib/run.mjs';

const reports = mkdtempSync(join(tmpdir(), 'corvanta-test-'));
const unitReport = join(reports, 'unit.json');
const bundles = { CORVANTA_BUNDLES: join(reports, 'bundles') };
const counts = { passed: 0, failed: 0 };

const steps = [
  { name: 'types', command: 'tsc', args: ['--noEmit'] },
  { name: 'lint', command: 'biome', args: ['check', '.'] },
  { name: 'floors', command: 'node', args: ['scripts/check-floors.mjs'] },
  {
    name: 'unit and component tests',
    command: 'vitest',
    args: ['run', '--reporter=default', '--reporter=json', `--outputFile.json=${unitReport}`],
    count: () => {
      const report = readReport(unitReport);
      counts.passed += report?.numPassedTests ?? 0;
      counts.failed += report?.numFailedTests ?? 0;
    },
  },
  { name: 'bundles', command: 'node', args: ['scripts/check-bundles.mjs'], env: bundles },
  roads('roads on played phones', 'node', ['scripts/play-phones.mjs'], bundles),
  { name: 'native projects', command: 'node', args: ['scripts/check-native-projects.mjs'] },
  roads('roads through the running app', 'playwright', ['test']),
];

let failedStep;
for (const { name, command, args, env, count } of steps) {
  const start = Date.now();
  console.log(`\n--- ${name} ---`);
  const code = await run(command, args, { env });
  const before = counts.failed;
  count?.();
  if (!count && code === 0) counts.passed += 1;
  if (code !== 0 && counts.failed === before) counts.failed += 1;
  console.log(
    `--- ${name}: ${code === 0 ? 'ok' : 'FAILED'} after ${Math.round((Date.now() - start) / 1000)} s`,
  );
  if (code !== 0) {
    failedStep = name;
    break;
  }
}

rmSync(reports, { recursive: true, force: true });
if (failedStep) console.log(`\nStopped at: ${failedStep}`);
console.log(`\n${counts.passed} passed, ${counts.failed} failed`);
process.exitCode = failedStep ? 1 : 0;

/** A step that Playwright runs. */
function roads(name, command, args, env) {
  const report = join(reports, `${name}.json`);
  return {
    name,
    command,
    args: [...args, '--reporter=list,json'],
    env: { ...env, PLAYWRIGHT_JSON_OUTPUT_NAME: report },
    count: () => {
      const stats = readReport(report)?.stats;
      counts.passed += (stats?.expected ?? 0) + (stats?.flaky ?? 0);
      counts.failed += stats?.unexpected ?? 0;
    },
  };
}

function readReport(file) {
  try {
    return JSON.parse(readFileSync(file, 'utf8'));
  } catch {
    return undefined;
  }
}
