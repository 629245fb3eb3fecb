import { Accuracy, requestForegroundPermissionsAsync, watchPositionAsync } from 'expo-location';

export interface PositionWatch {
  /** Metres by which the device must move before it reports again. */
  distanceFilter: number;
  /** Milliseconds to wait for a position. */
  timeout: number;
  /** Milliseconds for which a position that the device knows already will do. */
  maximumAge: number;
  onPosition: (position: { latitude: number; longitude: number }) => void;
  /** The watch goes on after a timeout. */
  onError: (reason: 'denied' | 'timeout') => void;
}

/** Asks for the permission and reports exact positions while the app is open. Gives the way to end it. */
export function watchPosition({ distanceFilter, timeout, onPosition, onError }: PositionWatch): () => void {
  let isEnded = false;
  let timer: ReturnType<typeof setTimeout> | undefined;

  async function begin() {
    const { granted } = await requestForegroundPermissionsAsync();
    if (isEnded) return undefined;
    if (!granted) return void onError('denied');
    // Only for the first position: a vehicle that stands reports no other.
    timer = setTimeout(() => onError('timeout'), timeout);
    return watchPositionAsync({ accuracy: Accuracy.High, distanceInterval: distanceFilter }, ({ coords }) => {
      clearTimeout(timer);
      if (!isEnded) onPosition(coords);
    });
  }

  // A device that cannot watch at all runs into the timeout.
  const watch = begin().catch(() => undefined);
  return () => {
    isEnded = true;
    clearTimeout(timer);
    void watch.then((subscription) => subscription?.remove());
  };
}
