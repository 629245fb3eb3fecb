const readZone = () => Intl.DateTimeFormat().resolvedOptions().timeZone;

let lastZone = readZone();

/** Browsers follow the device by themselves. */
export function hasNewTimeZone(): boolean {
  const zone = readZone();
  const isNew = zone !== lastZone;
  lastZone = zone;
  return isNew;
}
