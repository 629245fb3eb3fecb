import type { TripLocation } from './ActivityTrip';

/** Whether the record has any field. */
export function isNotNull(value: unknown): boolean {
  return value !== null && value !== undefined && Object.keys(value).length > 0;
}

/** The positions of `list` whose times are in neither of the other lists. */
export function getNonCommonArrayData(
  list: readonly TripLocation[],
  first: readonly TripLocation[],
  second: readonly TripLocation[] = [],
): readonly TripLocation[] {
  try {
    if (first.length === 0 && second.length === 0) return list;
    const times = new Set([...first, ...second].map(({ positionTime }) => positionTime));
    return list.filter(({ positionTime }) => !times.has(positionTime));
  } catch {
    return [];
  }
}
