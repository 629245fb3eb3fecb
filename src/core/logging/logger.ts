export type LogLevel = 'debug' | 'info' | 'warn' | 'error' | 'trace';

/**
 * Every part of the app logs through this. The feature chooses the file; a text in its place is allowed and
 * goes to OTHER. The parts are joined with nothing in between.
 */
export const logger = {
  init(): void {},
  setSeverity(_level: LogLevel): void {},
  debug(_feature: string, ..._parts: unknown[]): void {},
  info(_feature: string, ..._parts: unknown[]): void {},
  warn(_feature: string, ..._parts: unknown[]): void {},
  error(_feature: string, ..._parts: unknown[]): void {},
  log(_level: LogLevel, _feature: string, ..._parts: unknown[]): void {},
};
