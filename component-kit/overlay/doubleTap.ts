// Some drivers tap everything twice, and again and again while the phone is slow. The further touches are meant for
// what they saw at the first, and must not act on whatever has come under the finger since: a dialog, a page, the next
// question, the next row of a list.

/** From the end of one touch to the last moment at which the next one still belongs to it. */
export const doubleTapTime = 500;

/** How far a further touch may be from the first. Whoever is quick presses something farther away by then. */
export const reach = 48;

export interface Spot {
  pageX: number;
  pageY: number;
}

export const isWithinReach = (one: Spot, other: Spot): boolean =>
  Math.abs(one.pageX - other.pageX) <= reach && Math.abs(one.pageY - other.pageY) <= reach;
