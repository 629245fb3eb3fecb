import type { LocationSample } from '../data/LocationSample';

/** Where the vehicle is, as the backend takes it: JSON text. */
export function getLocationBody(sample: LocationSample, vehicleId?: number | string): string {
  const { heading, latitude, longitude, speed } = sample;
  return JSON.stringify({
    header: {
      positionUnixTime: Date.now(),
      location: { heading, latitude, longitude, validPosition: 0 },
      speed: speed > 0 ? Math.round(speed) : 0,
    },
    vehicleId,
  });
}
