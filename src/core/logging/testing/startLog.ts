import { readText } from '@/platform/files/files';
import { leaveCurrentFiles } from '../customFileTransport';
import { LogFeatures } from '../LogFeatures';
import { deleteFilesFromList, getLogFiles } from '../logFiles';
import { logger } from '../logger';

/** Starts the log, and leaves the test its console. */
export function startLog(): void {
  const console = { ...globalThis.console };
  logger.init();
  Object.assign(globalThis.console, console);
}

/** The lines that the app has written since the last call, or those of them that have such a text. */
export async function takeLog(text = /./): Promise<string[]> {
  const features = Object.values(LogFeatures);
  await leaveCurrentFiles(features);
  // The first lines of a feature are written together with a later one.
  for (const feature of features) logger.info(feature, 'end');
  await leaveCurrentFiles(features);
  const files = await getLogFiles();
  const texts = await Promise.all(files.map(({ path }) => readText(path)));
  await deleteFilesFromList(files);
  return texts.flatMap((lines) => lines.split('\n')).filter((line) => text.test(line));
}
