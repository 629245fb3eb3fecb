import type { PositionWatch } from './positionWatch';

/** A browser asks for the permission itself, and has no distance filter. */
export function watchPosition({ timeout, maximumAge, onPosition, onError }: PositionWatch): () => void {
  const watch = navigator.geolocation?.watchPosition(
    ({ coords }) => onPosition(coords),
    (error) => {
      if (error.code === error.PERMISSION_DENIED) onError('denied');
      if (error.code === error.TIMEOUT) onError('timeout');
    },
    { enableHighAccuracy: true, timeout, maximumAge },
  );
  return () => navigator.geolocation?.clearWatch(watch);
}
