import { trackingConstants } from '@/core/constants/trackingConstants';

const { MIN_TIME } = trackingConstants;
/**
 * Milliseconds for which a larger lead must last to prove that the clock was put forward. The lead of positions that
 * were held back shrinks from one to the next.
 */
const proof = 2 * MIN_TIME;

/**
 * The error of the phone's clock, found from the last positions. Their times come from the satellites. A lead is how
 * far the clock was ahead of a position's time when the position arrived. All in milliseconds.
 */
export interface PhoneClock {
  /** By how much the clock is ahead. Unset while the only position may be one that the phone remembers. */
  error?: number;
  /** The lead that the last positions have in common, and when the first of them was measured. */
  lead: number;
  since: number;
}

/**
 * The smallest lead is the clock's error, since no position arrives before it is measured. A larger lead means that the
 * position is late.
 */
export function readClock(measured: number, lead: number, last?: PhoneClock): PhoneClock {
  const isSame = last !== undefined && Math.abs(lead - last.lead) < MIN_TIME;
  const spell = isSame ? { lead: last.lead, since: last.since } : { lead, since: measured };
  const smallest = last ? (last.error ?? last.lead) : MIN_TIME;
  const isProven = lead < smallest || measured - spell.since >= proof;
  // Every position takes a moment to arrive, so a short lead is no error.
  const error = Math.abs(lead) < MIN_TIME ? 0 : lead;
  return { ...spell, error: isProven ? error : last && smallest };
}

/** Whether the only position before this one was remembered by the phone: then the two have different leads. */
export const wasRemembered = (last: PhoneClock | undefined, clock: PhoneClock): boolean =>
  last !== undefined && last.error === undefined && last.since !== clock.since;

/** Milliseconds by which the clock was put forward between two positions, as far as they show it. */
export function clockChange(
  last: { time?: number; clock?: PhoneClock } | undefined,
  { error = 0 }: PhoneClock,
  time: number,
  isLate: boolean,
): number {
  if (!last?.time) return 0;
  const change = error - (last.clock?.error ?? 0);
  // Some phones take the times of their positions from their own clock. It was put back when a new position seems to be
  // older than the last one.
  const isBack = !isLate && time < last.time + change - MIN_TIME;
  return isBack ? time - last.time : change;
}
