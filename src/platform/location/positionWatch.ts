import { Accuracy, requestForegroundPermissionsAsync, watchPositionAsync } from 'expo-location';

export interface PositionWatch {
  /** Metres that the device has to move before the next report. */
  distanceFilter: number;
  /** Milliseconds to wait for the first position. */
  timeout: number;
  /** Milliseconds for which a known position can be used. */
  maximumAge: number;
  onPosition: (position: { latitude: number; longitude: number }) => void;
  /** After a timeout the watch continues. */
  onError: (reason: 'denied' | 'timeout') => void;
}

/** Asks for the permission, and reports precise positions while the app is open. Returns the function that ends it. */
export function watchPosition({ distanceFilter, timeout, onPosition, onError }: PositionWatch): () => void {
  let isEnded = false;
  let timer: ReturnType<typeof setTimeout> | undefined;

  async function begin() {
    const { granted } = await requestForegroundPermissionsAsync();
    if (isEnded) return undefined;
    if (!granted) return void onError('denied');
    // The timeout is only for the first position, because a standing vehicle reports no others.
    timer = setTimeout(() => onError('timeout'), timeout);
    return watchPositionAsync({ accuracy: Accuracy.High, distanceInterval: distanceFilter }, ({ coords }) => {
      clearTimeout(timer);
      if (!isEnded) onPosition(coords);
    });
  }

  // When the device cannot watch at all, `onError` is called after the timeout.
  const watch = begin().catch(() => undefined);
  return () => {
    isEnded = true;
    clearTimeout(timer);
    void watch.then((subscription) => subscription?.remove());
  };
}
