import {
  addOrientationChangeListener,
  getOrientationAsync,
  lockAsync,
  Orientation,
  OrientationLock,
  unlockAsync,
} from 'expo-screen-orientation';
import { Dimensions } from 'react-native';

export type OrientationName =
  'PORTRAIT' | 'PORTRAIT-UPSIDEDOWN' | 'LANDSCAPE-LEFT' | 'LANDSCAPE-RIGHT' | 'UNKOWN';

const names: Record<Orientation, OrientationName> = {
  // `deviceActions` expects this spelling, and then keeps the last orientation.
  [Orientation.UNKNOWN]: 'UNKOWN',
  [Orientation.PORTRAIT_UP]: 'PORTRAIT',
  [Orientation.PORTRAIT_DOWN]: 'PORTRAIT-UPSIDEDOWN',
  [Orientation.LANDSCAPE_LEFT]: 'LANDSCAPE-LEFT',
  [Orientation.LANDSCAPE_RIGHT]: 'LANDSCAPE-RIGHT',
};

export async function getOrientation(): Promise<OrientationName> {
  return names[await getOrientationAsync()];
}

export function onOrientation(listener: (orientation: OrientationName) => void): () => void {
  const subscription = addOrientationChangeListener(({ orientationInfo }) =>
    listener(names[orientationInfo.orientation]),
  );
  return () => subscription.remove();
}

export function lockToPortrait(): Promise<void> {
  return lockAsync(OrientationLock.PORTRAIT_UP);
}

export function unlockOrientation(): Promise<void> {
  return unlockAsync();
}

/** Layout points. */
export function windowSize(): { width: number; height: number } {
  const { width, height } = Dimensions.get('window');
  return { width, height };
}
