import { trackingConstants } from '@/core/constants/trackingConstants';
import {
  appendText,
  deleteFile,
  fileSize,
  listFiles,
  logFolder,
  makeDir,
  pauseBetweenAppends,
} from '@/platform/files/files';
import { preferencesStore } from '@/platform/storage/preferencesStore';
import type { LogLevel } from './LogFeatures';
import { type LogFeature, LogFeatures } from './LogFeatures';
import { isLogFeature, toLogFileName } from './logFileNames';
import { toLogText } from './maskSecrets';

export interface FileTransportOptions {
  hideDate?: boolean;
  /** "iso", "utc", or anything else for a time as the device writes it. */
  dateFormat?: string;
  hideLevel?: boolean;
  /** Ignored: nothing is ever written to the console. */
  logToConsole?: boolean;
  /** In bytes. */
  maxLogFileSize?: number;
  /** Files kept for each feature. */
  maxLogFiles?: number;
}

/** Lines that go to the file in one write. */
interface Batch {
  text: string;
  lineCount: number;
  /** The file that these lines belong to, when a new file has been begun since they were written. */
  path?: string;
}

interface LogFileState {
  name: LogFeature;
  loading: boolean;
  /** False until the path that the last run wrote to is known. */
  ready: boolean;
  /** Lines from before `ready`. They are written with the first line after that. */
  logLines: string[];
  logFilePath?: string;
  /** True until the first write to a new file has made sure that the oldest files go. */
  prunesNext: boolean;
  /** Lines written since the file's size was last looked at. */
  logLineCount: number;
  batches: Batch[];
  /** Settles when everything handed to the file so far is written. */
  writing?: Promise<void>;
  /** Set while a caller waits for the writes to end: lines are then written at once. */
  isAwaited?: boolean;
}

const linesPerSizeCheck = 20;
const longestTag = 40;
const states = new Map<LogFeature, LogFileState>();

/** Appends a line to the current file of its feature. Resolves before the line is written. */
export async function customFileTransportAsync(
  message: unknown,
  level: { text: LogLevel },
  options: FileTransportOptions = {},
): Promise<void> {
  const [feature, text] = splitTag(toText(message));
  const line = toLine(text, level.text, options);
  const state = states.get(feature) ?? addState(feature);
  if (!state.ready && !state.loading) {
    state.loading = true;
    void findCurrentFile(state);
  }
  if (!state.ready) {
    state.logLines.push(line);
    return;
  }
  addToBatch(state, line);
  state.writing ??= writeBatches(state, options);
}

/**
 * The next line of each of these features begins a new file. Resolves when the files that were current are
 * complete, so that they can be read or deleted without losing a line.
 */
export async function leaveCurrentFiles(features: Iterable<LogFeature>): Promise<void> {
  for (const feature of features) {
    const state = states.get(feature) ?? addState(feature);
    const unfinished = state.writing;
    for (const batch of state.batches) batch.path ??= state.logFilePath;
    state.logFilePath = undefined;
    state.ready = true;
    state.isAwaited = unfinished !== undefined;
    await unfinished;
  }
}

function addState(feature: LogFeature): LogFileState {
  const state: LogFileState = {
    name: feature,
    loading: false,
    ready: false,
    logLines: [],
    prunesNext: false,
    logLineCount: linesPerSizeCheck + 1,
    batches: [],
  };
  states.set(feature, state);
  return state;
}

/** Finds the file of the last run, which this run continues. */
async function findCurrentFile(state: LogFileState): Promise<void> {
  let path: string | undefined;
  try {
    await makeDir(logFolder);
    path = await preferencesStore.getData(preferenceKey(state), trackingConstants.ACTIVITY_LOG_PREFERENCE);
  } catch {
    // When the path cannot be read, the first line begins a new file.
  }
  if (state.ready) return;
  // An update of the app can move its folder, so only the name counts.
  const name = path?.split('/').at(-1);
  state.logFilePath = name ? `${logFolder}/${name}` : undefined;
  state.ready = true;
}

function addToBatch(state: LogFileState, line: string): void {
  const last = state.batches.at(-1);
  if (state.logLines.length > 0) {
    const lines = [...state.logLines, line];
    state.logLines = [];
    state.batches.push({ text: lines.join(''), lineCount: lines.length });
    state.prunesNext = true;
  } else if (last && !last.path && last.lineCount < linesPerSizeCheck) {
    last.text += line;
    last.lineCount += 1;
  } else {
    state.batches.push({ text: line, lineCount: 1 });
  }
}

/** One write after the other, so that lines reach the file in their order. */
async function writeBatches(state: LogFileState, options: FileTransportOptions): Promise<void> {
  for (let batch = state.batches.shift(); batch; batch = state.batches.shift()) {
    await writeBatch(state, batch, options);
    const isInHurry = state.isAwaited || state.batches.length > 1;
    if (pauseBetweenAppends > 0 && !isInHurry) {
      await new Promise((resolve) => setTimeout(resolve, pauseBetweenAppends));
    }
  }
  state.writing = undefined;
  state.isAwaited = false;
}

async function writeBatch(
  state: LogFileState,
  batch: Batch,
  { maxLogFileSize = 1048576, maxLogFiles = 5 }: FileTransportOptions,
): Promise<void> {
  const path = batch.path ?? currentFile(state);
  const prunes = state.prunesNext;
  state.prunesNext = false;
  try {
    await appendText(path, batch.text);
    state.logLineCount += batch.lineCount;
    if (state.logLineCount > linesPerSizeCheck) {
      state.logLineCount = 0;
      if ((await fileSize(path)) > maxLogFileSize && state.logFilePath === path) {
        state.logFilePath = beginFile(state);
      }
    }
  } catch {
    if (state.logFilePath === path) state.logFilePath = undefined;
    await removeIfEmpty(path);
  }
  if (prunes) await pruneFiles(state, maxLogFiles);
}

/**
 * Removes a file without lines. A full disk accepts new files but no content, and empty files would push out the full
 * ones.
 */
async function removeIfEmpty(path: string): Promise<void> {
  try {
    if ((await fileSize(path)) === 0) await deleteFile(path);
  } catch {
    // Then there is no such file.
  }
}

function currentFile(state: LogFileState): string {
  state.logFilePath ??= beginFile(state);
  return state.logFilePath;
}

function beginFile(state: LogFileState): string {
  state.prunesNext = true;
  const path = `${logFolder}/${toLogFileName(state.name, new Date())}`;
  preferencesStore
    .setData(preferenceKey(state), path, trackingConstants.ACTIVITY_LOG_PREFERENCE)
    .catch(() => undefined);
  return path;
}

async function pruneFiles(state: LogFileState, kept: number): Promise<void> {
  try {
    const ending = `Logs_${state.name}.txt`;
    const entries = (await listFiles(logFolder)).filter(({ name }) => name.endsWith(ending));
    // By its name the current file looks old when the clock was set back.
    const current = state.logFilePath?.split('/').at(-1);
    const oldestFirst = entries
      .filter(({ name }) => name !== current)
      .sort((one, other) => (one.name < other.name ? -1 : 1));
    for (const { path } of oldestFirst.slice(0, Math.max(0, entries.length - kept))) {
      await deleteFile(path).catch(() => undefined);
    }
  } catch {
    // The next new file tries again.
  }
}

const preferenceKey = ({ name }: LogFileState): string => `LOG_PATH_${name}`;

function toText(message: unknown): string {
  if (typeof message === 'string') return message;
  return typeof message === 'function' ? '[function]' : toLogText(message);
}

function splitTag(message: string): [LogFeature, string] {
  const end = message.indexOf(']');
  if (message.startsWith('[') && end < longestTag) {
    const tag = message.slice(1, end).trim();
    if (isLogFeature(tag)) return [tag, message.slice(end + 1)];
  }
  return [LogFeatures.OTHER, message];
}

function toLine(text: string, level: LogLevel, options: FileTransportOptions): string {
  const date = options.hideDate ? '' : `${toTimeText(new Date(), options.dateFormat)} | `;
  const levelText = options.hideLevel ? '' : `${level.toUpperCase().padEnd(5)} | `;
  return `${date}${levelText}${text}\n`;
}

function toTimeText(time: Date, format: string | undefined): string {
  if (format === 'iso') return time.toISOString();
  return format === 'utc' ? time.toUTCString() : time.toLocaleString();
}
