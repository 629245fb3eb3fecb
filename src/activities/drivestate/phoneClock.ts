import { trackingConstants } from '@/core/constants/trackingConstants';

const { MIN_TIME } = trackingConstants;
/** Positions that were held back lead less and less. Only a clock that was put forward goes on like this. */
const proof = 2 * MIN_TIME;

/**
 * What the last positions tell of the phone's clock. Their times come from the satellites, and a lead is how far the
 * clock was ahead of them when they arrived. All in milliseconds.
 */
export interface PhoneClock {
  /** By how much the clock is ahead. Unset while the only position may be one that the phone remembers. */
  error?: number;
  /** A lead that the last positions have in common, and when the first of them was measured. */
  lead: number;
  since: number;
}

/** No position arrives before it is measured: the smallest lead is the clock's error, and what exceeds it is lateness. */
export function readClock(measured: number, lead: number, last?: PhoneClock): PhoneClock {
  const isSame = last !== undefined && Math.abs(lead - last.lead) < MIN_TIME;
  const spell = isSame ? { lead: last.lead, since: last.since } : { lead, since: measured };
  const smallest = last ? (last.error ?? last.lead) : MIN_TIME;
  const isProven = lead < smallest || measured - spell.since >= proof;
  // Every position needs a moment.
  const error = Math.abs(lead) < MIN_TIME ? 0 : lead;
  return { ...spell, error: isProven ? error : last && smallest };
}

interface Timed {
  time: number;
  clock?: PhoneClock;
}

/** Milliseconds between two positions, also when the clock was changed in between. */
export function timeBetween(from: Timed, to: Timed): number {
  return to.time - (to.clock?.error ?? 0) - from.time + (from.clock?.error ?? 0);
}
