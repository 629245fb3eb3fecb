import { customFileTransportAsync, type FileTransportOptions } from './customFileTransport';
import { LogFeatures, type LogLevel, logLevels } from './LogFeatures';
import { isLogFeature } from './logFileNames';
import { deleteLogFiles, getLogFiles, sendLogFilesByEmail } from './logFiles';
import { describeError, maskSecrets, shortenText, toLogText } from './maskSecrets';

export type { LogLevel } from './LogFeatures';

const transportOptions: FileTransportOptions = {
  hideDate: false,
  dateFormat: 'iso',
  hideLevel: false,
  logToConsole: true,
};

/** A file holds about fifty such parts before the next one begins. */
const longestPart = 20_000;

/** Lines below this level are dropped. Nothing is logged before `init`. */
let severity: LogLevel | undefined;

/**
 * Every part of the app logs through this. The feature chooses the file; a text in its place is allowed and
 * goes to OTHER. The parts are joined with nothing in between.
 *
 * No line holds what people have written: of a record, log `outlineOf`.
 */
export const logger = {
  init(): void {
    if (severity) return;
    severity = 'debug';
    log(
      'info',
      LogFeatures.GENERAL,
      'LOGGER | ---------------------- The App was restarted ---------------------',
    );
    silenceConsole();
  },
  setSeverity(level: LogLevel): void {
    if (severity) severity = level;
  },
  debug: (feature: string, ...parts: unknown[]): void => log('debug', feature, ...parts),
  info: (feature: string, ...parts: unknown[]): void => log('info', feature, ...parts),
  warn: (feature: string, ...parts: unknown[]): void => log('warn', feature, ...parts),
  error: (feature: string, ...parts: unknown[]): void => log('error', feature, ...parts),
  log,
  logToConsoleOnly(..._parts: unknown[]): void {},
  getLogFiles,
  sendLogFilesByEmail,
  deleteLogFiles,
};

function log(level: LogLevel, feature: string, ...parts: unknown[]): void {
  if (!severity || logLevels[level] < logLevels[severity]) return;
  try {
    void customFileTransportAsync(toMessage(level, feature, parts), { text: level }, transportOptions);
  } catch {
    // A value that cannot be written as text must not disturb the caller.
  }
}

function toMessage(level: LogLevel, feature: string, parts: unknown[]): string {
  let tag = feature;
  let text: string;
  const [first] = parts;
  if (typeof first === 'string' && first.startsWith('%c')) {
    const isState = first.startsWith('%c prev state') || first.startsWith('%c next state');
    const shown = isState ? parts.map((part, index) => (index === 2 ? withoutBulk(part) : part)) : parts;
    tag = LogFeatures.REDUX;
    text = `REDUX | ${joinParts(shown)}`;
  } else {
    text = joinParts(parts);
  }
  if (!isLogFeature(tag)) {
    tag = toPartText(tag);
    text = tag + text;
  }
  if (level === 'trace') tag = LogFeatures.CRASH;
  return `[${tag}]${text}`;
}

function joinParts(parts: unknown[]): string {
  return parts.map(toPartText).join('');
}

function toPartText(part: unknown): string {
  // The text may be JSON that the caller has made, with a secret in it.
  if (typeof part === 'string') return maskSecrets(shortenText(part, longestPart)) as string;
  if (part instanceof Error) return describeError(part);
  return typeof part === 'function' ? '[function]' : shortenText(toLogText(part), longestPart);
}

/** Everybody who holds the device can read its console. */
function silenceConsole(): void {
  const silent = () => undefined;
  const names = ['log', 'info', 'warn', 'error', 'group', 'groupCollapsed', 'groupEnd'];
  const direct = ['logDirect', 'infoDirect', 'warnDirect', 'errorDirect', 'traceDirect'];
  for (const name of [...names, ...direct]) Object.assign(console, { [name]: silent });
}

type Slices = Record<string, Record<string, unknown> | undefined>;

/** The whole state without the lists that would fill a log file by themselves. */
function withoutBulk(state: unknown): unknown {
  if (!state || typeof state !== 'object') return state;
  const { activityReducer, driveState, ...others } = state as Slices;
  return {
    ...others,
    ...(activityReducer && { activityReducer: withoutActivities(activityReducer) }),
    ...(driveState && { driveState: { ...driveState, lastLocations: '[...]' } }),
  };
}

function withoutActivities(slice: Record<string, unknown>): Record<string, unknown> {
  const { db } = slice;
  return { ...slice, activityData: [], ...(db ? { db: { ...db, upgradeJson: '...' } } : {}) };
}
