import { Listeners } from '../Listeners';

const listeners = new Listeners<boolean>();

/** For tests: results of the functions below, and how often the driver was asked to switch on the location. */
export const gps = { isGranted: true, isAllowAlways: true, canFindPositions: true, checks: 0 };

/** For tests: the driver switches location on or off. */
export function setGpsState(isOn: boolean): void {
  listeners.tell(isOn);
}

export async function isLocationEnabled(): Promise<{ isGranted: boolean; isAllowAlways: boolean }> {
  return { isGranted: gps.isGranted, isAllowAlways: gps.isAllowAlways };
}

export const canFindPositions = async (): Promise<boolean> => gps.canFindPositions;

export async function checkForGpsState(): Promise<void> {
  gps.checks += 1;
}

export function onGpsState(listener: (isOn: boolean) => void): () => void {
  return listeners.add(listener);
}
