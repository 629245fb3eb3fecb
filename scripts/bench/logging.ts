/*
 * Compares the app's logger with plain appending to a file. Each round logs 10,000 lines that
 * carry the marker of the round, finds those lines again in the log folder, and appends the same
 * text to a separate file. Both sides therefore write equal lines, and the result is the ratio of
 * the two medians.
 */
import { appendFile, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { leaveCurrentFiles } from '@/core/logging/customFileTransport';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { documentsFolder, listFiles, logFolder, makeDir, readText } from '@/platform/files/files';
import { median } from './support/median';

const lineCount = 10_000;
const rounds = 5;
const { GENERAL } = LogFeatures;

/** The time for writing a log line, compared with appending the same lines to a file one by one. */
export async function benchLogging(): Promise<{ name: string; ratio: number; limit: number }[]> {
  // The logger silences the console, which is still needed for the results.
  const shown = { ...console };
  await makeDir(logFolder);
  logger.init();
  Object.assign(console, shown);
  await leaveCurrentFiles([GENERAL]);

  const times: number[] = [];
  const bareTimes: number[] = [];
  for (let round = 1; round <= rounds; round += 1) {
    const marker = `round ${round}`;
    // The time covers the calls of the logger and also the wait in leaveCurrentFiles. linesWith
    // needs every line of the round in the files directly afterwards.
    const start = performance.now();
    for (let line = 0; line < lineCount; line += 1) {
      logger.info(GENERAL, 'DriverActivityLoader | handling loading state: ', marker, {
        line,
        isReady: true,
      });
    }
    await leaveCurrentFiles([GENERAL]);
    times.push(performance.now() - start);
    bareTimes.push(await appendBare(await linesWith(marker), `${round}.txt`));
  }
  return [
    {
      name: 'Logging 10,000 lines, to appending the same lines',
      ratio: median(times) / median(bareTimes),
      limit: 3,
    },
  ];
}

async function linesWith(marker: string): Promise<string[]> {
  const texts = await Promise.all((await listFiles(logFolder)).map(({ path }) => readText(path)));
  const lines = texts.flatMap((text) => text.split('\n')).filter((line) => line.includes(marker));
  // The count has to be exact. Lines that are missing would make the logger look fast, and lines
  // with the same marker from an earlier run in this folder would raise the count and throw too.
  if (lines.length !== lineCount) throw new Error(`${lines.length} lines were written`);
  return lines;
}

async function appendBare(lines: readonly string[], name: string): Promise<number> {
  const folder = join(documentsFolder, 'bare');
  await makeDir(folder);
  const path = join(folder, name);
  const start = performance.now();
  // Each append is awaited before the next one starts, so the lines are written strictly one by
  // one and keep their order.
  for (const line of lines) await appendFile(path, `${line}\n`);
  const time = performance.now() - start;
  if ((await readFile(path, 'utf8')).length < lineCount) throw new Error('The bare lines are not there');
  return time;
}
