/** Whether the device shows the time in 24 hours. */
export type ReadClockFormat = () => boolean | Promise<boolean>;

let readClockFormat: ReadClockFormat = () =>
  new Intl.DateTimeFormat(undefined, { hour: 'numeric' }).resolvedOptions().hour12 !== true;

let lastAnswer: boolean | undefined;

/** The app sets the function that reads the setting of the device. */
export function setClockFormatReader(read: ReadClockFormat): void {
  readClockFormat = read;
}

/** Resolves to true if the 12 or 24 hour setting of the device has changed since the last call. */
export async function check24HourFormat(_t?: unknown): Promise<boolean> {
  const answer = await readClockFormat();
  const changed = lastAnswer !== undefined && lastAnswer !== answer;
  lastAnswer = answer;
  return changed;
}
