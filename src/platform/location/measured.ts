import type { LocationObject } from 'expo-location';

/** The measured values that a phone reports with its position, without unknown ones. */
export function measured({ timestamp, coords }: LocationObject) {
  const { latitude, longitude, speed, accuracy, altitude, heading } = coords;
  return {
    time: timestamp,
    latitude,
    longitude,
    // Android reports 0 for an unknown speed and for a standing vehicle, which has no direction either: 0 and 0 says
    // nothing.
    speed: speed === 0 && heading === 0 ? undefined : known(speed),
    accuracy: known(accuracy),
    altitude: altitude ?? undefined,
    bearing: known(heading),
  };
}

/** Devices report an unknown value as null or as a negative number. */
function known(value: number | null): number | undefined {
  return value === null || value < 0 ? undefined : value;
}
