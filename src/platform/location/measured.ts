import type { LocationObject } from 'expo-location';

/** What a phone's system tells of its place, without what it does not know. */
export function measured({ timestamp, coords }: LocationObject) {
  const { latitude, longitude, speed, accuracy, altitude, heading } = coords;
  return {
    time: timestamp,
    latitude,
    longitude,
    // Android says 0 when it does not know, also of a vehicle that stands. A direction it knows only while it moves.
    speed: speed === 0 && heading === 0 ? undefined : known(speed),
    accuracy: known(accuracy),
    altitude: altitude ?? undefined,
    bearing: known(heading),
  };
}

/** Devices report what they cannot measure as null or below zero. */
function known(value: number | null): number | undefined {
  return value === null || value < 0 ? undefined : value;
}
