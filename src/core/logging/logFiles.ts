import { deleteFile, listFiles, logFolder, makeDir } from '@/platform/files/files';
import { onAppStateChange } from '@/platform/lifecycle/appState';
import { composeMail } from '@/platform/otherapps/mail';
import { showDialog } from '@/platform/screen/dialogs';
import { leaveCurrentFiles } from './customFileTransport';
import type { LogFeature } from './LogFeatures';
import { featureOfFile } from './logFileNames';
import { toLogText } from './maskSecrets';

export interface LogFileEntry {
  name: string;
  path: string;
}

export interface LogMailOptions {
  to: string;
  subject: string;
  /** HTML. */
  body: string;
  askToCleanup?: boolean;
  /** Only the log files of these features; all files when it is absent. */
  features?: readonly LogFeature[];
}

export async function getLogFiles(): Promise<LogFileEntry[]> {
  await makeDir(logFolder);
  const entries = await listFiles(logFolder);
  return entries
    .filter(({ name, isFile }) => isFile && featureOfFile(name) !== undefined)
    .map(({ name, path }) => ({ name, path }));
}

export async function getLogFilesByType(feature: string): Promise<LogFileEntry[]> {
  return (await getLogFiles()).filter(({ name }) => featureOfFile(name) === feature);
}

/** Resolves when the files are listed; the driver's answer and the deletion come later. */
export async function deleteLogFiles(askFirst = true): Promise<void> {
  const entries = await getLogFiles();
  const complete = leaveFilesOf(entries);
  if (askFirst) askToDelete(entries);
  else void complete.then(() => deleteFilesFromList(entries));
}

/** After a write that has failed on a full disk: the driver's work is worth more than the log files. Never rejects. */
export async function makeRoom(failure: unknown): Promise<void> {
  if (/\bfull\b/i.test(toLogText(failure))) await deleteLogFiles(false).catch(() => undefined);
}

/** A file that cannot be deleted stays. */
export async function deleteFilesFromList(entries: readonly LogFileEntry[]): Promise<void> {
  for (const { path } of entries) await deleteFile(path).catch(() => undefined);
}

export async function sendLogFilesByEmail(options: LogMailOptions): Promise<void> {
  const { features } = options;
  const entries = (await getLogFiles()).filter(
    ({ name }) => !features || features.includes(featureOfFile(name)!),
  );
  await leaveFilesOf(entries);
  let composed: Promise<string | undefined> = Promise.resolve(undefined);
  if (options.askToCleanup !== false) {
    const stopWatching = onAppStateChange(async (state) => {
      if (state !== 'active') return;
      stopWatching();
      if (!(await composed)) askToDelete(entries);
    });
  }
  const { to, subject, body } = options;
  composed = composeMail({ to, subject, htmlBody: body, attachments: entries });
  await composed;
}

function leaveFilesOf(entries: readonly LogFileEntry[]): Promise<void> {
  const features = entries.map(({ name }) => featureOfFile(name));
  return leaveCurrentFiles(new Set(features.filter((feature): feature is LogFeature => !!feature)));
}

function askToDelete(entries: readonly LogFileEntry[]): void {
  showDialog(`Warning: About to delete ${entries.length} log files`, 'Are you sure?', [
    { text: 'Yes', onPress: () => void deleteFilesFromList(entries) },
    { text: 'No', style: 'cancel' },
  ]);
}
