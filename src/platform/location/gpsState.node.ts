const listeners = new Set<(isOn: boolean) => void>();

/** For tests: the answer of `isLocationEnabled`, and how often the driver was asked to switch location on. */
export const gps = { isGranted: true, isAllowAlways: true, checks: 0 };

/** For tests: the driver switches location on or off. */
export function setGpsState(isOn: boolean): void {
  for (const listener of [...listeners]) listener(isOn);
}

export async function isLocationEnabled(): Promise<{ isGranted: boolean; isAllowAlways: boolean }> {
  return { isGranted: gps.isGranted, isAllowAlways: gps.isAllowAlways };
}

export async function checkForGpsState(): Promise<void> {
  gps.checks += 1;
}

export function onGpsState(listener: (isOn: boolean) => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}
