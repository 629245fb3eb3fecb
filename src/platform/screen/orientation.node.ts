import { Listeners } from '../Listeners';
import type { OrientationName } from './orientation';

let size = { width: 390, height: 844 };
const listeners = new Listeners<OrientationName>();

/** For tests: whether the screen is locked to portrait. */
export const orientationLock = { isLocked: false };

/** For tests: the device is turned, or replaced by another one. */
export function setWindowSize(width: number, height: number): void {
  size = { width, height };
  listeners.tell(currentOrientation());
}

function currentOrientation(): OrientationName {
  return size.width > size.height ? 'LANDSCAPE-LEFT' : 'PORTRAIT';
}

export const getOrientation = async (): Promise<OrientationName> => currentOrientation();

export function onOrientation(listener: (orientation: OrientationName) => void): () => void {
  return listeners.add(listener);
}

export async function lockToPortrait(): Promise<void> {
  orientationLock.isLocked = true;
}

export async function unlockOrientation(): Promise<void> {
  orientationLock.isLocked = false;
}

export const windowSize = (): { width: number; height: number } => size;
