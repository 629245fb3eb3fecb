/** Seconds since 1970, with the fraction. */
export function getCurrentTime(): number {
  return Date.now() / 1000;
}

/** Milliseconds since 1970, cut to the whole second. */
export function getCurrentTimeInMS(): number {
  return Math.floor(getCurrentTime()) * 1000;
}
