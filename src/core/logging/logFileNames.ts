import { type LogFeature, LogFeatures } from './LogFeatures';

const features = new Set<string>(Object.values(LogFeatures));

export function isLogFeature(tag: string): tag is LogFeature {
  return features.has(tag);
}

/** Names sort by the time at which their files were begun. */
export function toLogFileName(feature: LogFeature, begunAt: Date): string {
  return `${begunAt.toISOString().replaceAll(':', '')}_Logs_${feature}.txt`;
}

/** The feature whose lines a file holds, or nothing when it is no log file. */
export function featureOfFile(fileName: string): LogFeature | undefined {
  const tag = /_Logs_(.*)\.txt$/.exec(fileName)?.[1] ?? '';
  return isLogFeature(tag) ? tag : undefined;
}
