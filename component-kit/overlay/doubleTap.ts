// Some drivers tap everything twice, and again and again while the phone is slow. The further touches are meant for the
// thing that they saw at the first one, and must not reach anything that has appeared under the finger since: a dialog,
// a page, the next question, or the next row of a list.

/** Milliseconds from the end of a touch until the next one no longer belongs to the same tap. */
export const doubleTapTime = 500;

/** Points between two touches of the same tap. A driver who presses another button that fast presses farther away. */
export const reach = 48;

export interface Spot {
  pageX: number;
  pageY: number;
}

export const isWithinReach = (one: Spot, other: Spot): boolean =>
  Math.abs(one.pageX - other.pageX) <= reach && Math.abs(one.pageY - other.pageY) <= reach;
