/** Milliseconds as the UTC text "YYYY-MM-DD HH:mm:ss", whose order as a text is its order in time. */
export function getTime(milliseconds: number): string {
  const date = new Date(milliseconds);
  return Number.isNaN(date.getTime()) ? '' : date.toISOString().slice(0, 19).replace('T', ' ');
}

/**
 * Anything from this number on is in microseconds: as milliseconds it would be the year 5138, as microseconds it is
 * 1973.
 */
export const firstMicroseconds = 1e14;

/** Takes either unit: the service counts in microseconds, the cache and acknowledgements in milliseconds. */
export function toMilliseconds(timestamp: number | '' | undefined): number {
  const value = Number(timestamp) || 0;
  return value >= firstMicroseconds ? Math.round(value / 1000) : value;
}
