import type { ElementNames } from '../utils/elementNames';

export const tileLayout = { basic: 'BASIC', big: 'BIG' } as const;

export const colorModes = { lightMode: 'lightMode', darkMode: 'darkMode' } as const;

export type ColorMode = keyof typeof colorModes;

/** The types of content in a progress circle. */
export const progressContentType = { time: 'time' } as const;

/** A value with its ring and texts. */
export interface RingValue {
  /** The value of the whole ring. Seconds for a countdown. */
  duration: number;
  startValue?: number;
  endValue?: number;
  /** A name from the theme. With any other, no arc is drawn. */
  strokeColor?: string;
  donutType?: 'continue' | 'split';
  splitCount?: number;
  /** Shows the value as a number instead of hours and minutes. */
  counter?: boolean;
  fixedText?: string;
  textDivider?: boolean;
  /** The text of the variant "Timer", such as "12%". */
  timer?: string;
  description?: string;
  onComplete?: () => void;
}

export interface TimerProps extends RingValue, ElementNames {
  /** Counts down in real time. */
  animation?: boolean;
  radius?: number;
  strokeWidth?: number;
  /** "percentage", "fraction", "topValueDescription", "Timer" or "description". With any other, the value is shown. */
  variant?: string;
  percentageValue?: number | string;
  fractionNumerator?: number | string;
  topValueDescription?: string;
  /** Whether the page is in front. The ring only fills then. */
  isFocused?: boolean;
}
