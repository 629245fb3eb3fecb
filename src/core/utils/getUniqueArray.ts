import type { Coordinate } from './getDistance';

/** Adds the new coordinates that the list does not hold yet. An empty list gets the new ones as they are. */
export function getUniqueArray<T extends Coordinate>(
  existing: readonly T[] = [],
  incoming: readonly T[] = [],
): readonly T[] {
  if (!Array.isArray(existing) || !Array.isArray(incoming)) return existing;
  if (existing.length === 0) return incoming;
  const known = new Set(existing.map(placeOf));
  return [...existing, ...incoming.filter((coordinate) => !known.has(placeOf(coordinate)))];
}

function placeOf({ latitude, longitude }: Coordinate): string {
  return `${latitude} ${longitude}`;
}
