import type { ElementNames } from '../utils/elementNames';

export const tileLayout = { basic: 'BASIC', big: 'BIG' } as const;

export const colorModes = { lightMode: 'lightMode', darkMode: 'darkMode' } as const;

export type ColorMode = keyof typeof colorModes;

/** What the middle of a progress circle shows. */
export const progressContentType = { time: 'time' } as const;

/** A value with its ring, and the texts in the middle of it. */
export interface RingValue {
  /** The value of the whole ring; of a countdown, its seconds. */
  duration: number;
  startValue?: number;
  endValue?: number;
  /** A name of the theme's table; an unknown one draws no arc. */
  strokeColor?: string;
  donutType?: 'continue' | 'split';
  splitCount?: number;
  /** Writes the value as a number in place of hours and minutes. */
  counter?: boolean;
  fixedText?: string;
  textDivider?: boolean;
  /** A share, or a number above `fixedText`. */
  timer?: string;
  description?: string;
  onComplete?: () => void;
}

export interface TimerProps extends RingValue, ElementNames {
  /** A countdown in real time in place of the gauge. */
  animation?: boolean;
  radius?: number;
  strokeWidth?: number;
  /** "percentage", "fraction", "topValueDescription", "Timer", "description"; else the value. */
  variant?: string;
  percentageValue?: number | string;
  fractionNumerator?: number | string;
  topValueDescription?: string;
  /** The ring fills only while its page is in front. */
  isFocused?: boolean;
}
