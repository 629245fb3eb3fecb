/*
 * Keeps the platform and its API level in one variable for Node, Android 34 until a test sets
 * another.
 */
import type { PlatformKind } from './platformKind';

let current: { kind: PlatformKind; level: number } = { kind: 'android', level: 34 };

/** For tests: sets the platform. */
export function setPlatformKind(kind: PlatformKind, level = 34): void {
  current = { kind, level };
}

export const platformKind = (): PlatformKind => current.kind;
export const apiLevel = (): number => current.level;
