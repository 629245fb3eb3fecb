const readZone = () => Intl.DateTimeFormat().resolvedOptions().timeZone;

let lastZone = readZone();

/** Browsers notice a new time zone themselves. */
export function hasNewTimeZone(): boolean {
  const zone = readZone();
  const isNew = zone !== lastZone;
  lastZone = zone;
  return isNew;
}
