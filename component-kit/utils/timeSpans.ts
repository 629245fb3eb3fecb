/** Formats seconds as hours and minutes: 7500 is "02:05". */
export function getTimeSpanStringHHMM(seconds: number): string {
  return writeSpan(seconds, (total) => [total / 3600, (total / 60) % 60]);
}

/** Formats seconds as hours, minutes and seconds: 7505 is "02:05:05". */
export function getTimeSpanStringHHMMSS(seconds: number): string {
  return writeSpan(seconds, (total) => [total / 3600, (total / 60) % 60, total % 60]);
}

function writeSpan(seconds: number, split: (total: number) => number[]): string {
  if (!Number.isFinite(seconds)) return '';
  const text = split(Math.floor(Math.abs(seconds)))
    .map((part) => String(Math.floor(part)).padStart(2, '0'))
    .join(':');
  return seconds < 0 && /[1-9]/.test(text) ? `-${text}` : text;
}
