/** Tells whether the device writes the time from 0 to 23. */
export type ReadClockFormat = () => boolean | Promise<boolean>;

let readClockFormat: ReadClockFormat = () =>
  new Intl.DateTimeFormat(undefined, { hour: 'numeric' }).resolvedOptions().hour12 !== true;

let lastAnswer: boolean | undefined;

/** The app hands in the device's own setting where it can read it. */
export function setClockFormatReader(read: ReadClockFormat): void {
  readClockFormat = read;
}

/** Resolves to true once for each change of the device's 12 or 24 hour setting since the last question. */
export async function check24HourFormat(_t?: unknown): Promise<boolean> {
  const answer = await readClockFormat();
  const changed = lastAnswer !== undefined && lastAnswer !== answer;
  lastAnswer = answer;
  return changed;
}
