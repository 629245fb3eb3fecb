import { deviceInfo } from '@/platform/device/deviceInfo';

/** How many taps on the logo let the driver of a released app choose the environment. */
export const unlockTapCount = 5;

const kinds: Readonly<Record<string, 'production' | 'beta'>> = {
  'com.corvanta.driver': 'production',
  'com.corvanta.terminal': 'production',
  'com.corvanta.driver.beta': 'beta',
};

/** Builds for drivers have package ids of their own; every other build, a browser's too, is for testing. */
export const buildKind = (): 'production' | 'beta' | 'test' => kinds[deviceInfo.packageId] ?? 'test';

export interface TapState {
  initialized: boolean;
  /** How many taps of the pattern are matched. */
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

/** Notes one tap, and tells whether it completes the pattern. */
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
