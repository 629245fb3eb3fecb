import { deviceInfo } from '@/platform/device/deviceInfo';

/** How many taps on the logo let the driver of a released app choose the environment. */
export const unlockTapCount = 5;

const kinds: Readonly<Record<string, 'production' | 'beta'>> = {
  'com.corvanta.driver': 'production',
  'com.corvanta.terminal': 'production',
  'com.corvanta.driver.beta': 'beta',
};

/**
 * The kind of this build, by its package id. Any other id than a driver's, also a browser's, is that of a test build.
 */
export const buildKind = (): 'production' | 'beta' | 'test' => kinds[deviceInfo.packageId] ?? 'test';

export interface TapState {
  initialized: boolean;
  /** The number of taps that match the pattern so far. */
  fastClicks: number;
  /** Milliseconds since 1970. */
  lastPress: number;
}

/** How long the pause before a tap may be, in milliseconds. */
export interface TapWindow {
  min: number;
  max: number;
}

const short: TapWindow = { min: 0, max: 300 };
const long: TapWindow = { min: 500, max: 1500 };

/** Three short, three long, three short. The first tap has no pause before it. */
export const sos_pattern: readonly TapWindow[] = [short, short, short, long, long, long, long, short, short];

/** Counts a tap. True when it completes the pattern. */
export function testClickWithPattern(
  state: TapState | undefined,
  pattern: readonly TapWindow[] = sos_pattern,
): boolean | undefined {
  if (!state) return undefined;
  if (!state.initialized) Object.assign(state, { initialized: true, fastClicks: 0, lastPress: 0 });
  const now = Date.now();
  const pause = now - state.lastPress;
  state.fastClicks += 1;
  const { min, max } = pattern[state.fastClicks] ?? short;
  const isInRhythm = state.lastPress !== 0 && min < pause && pause < max;
  const isComplete = isInRhythm && state.fastClicks === pattern.length - 1;
  if (!isInRhythm) state.fastClicks = 0;
  state.lastPress = now;
  return isComplete;
}
