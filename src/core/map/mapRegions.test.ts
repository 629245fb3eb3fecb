import { expect, it } from 'vitest';
import { DEFAULT_REGION } from './mapConfig';
import { calculateRegionForActivity } from './mapRegions';

const place = (latitude: number, longitude: number) => ({ latitude, longitude });

it('a map shows all positions with a margin', () => {
  expect(calculateRegionForActivity([place(50, 4), place(51, 5)])).toEqual({
    latitude: 50.5,
    longitude: 4.5,
    latitudeDelta: 1.4,
    longitudeDelta: 1.4,
  });
  expect(calculateRegionForActivity([place(50, 4)])).toMatchObject({ latitude: 50, latitudeDelta: 0.0005 });
  expect(calculateRegionForActivity([])).toBe(DEFAULT_REGION);
  // A latitude of 0 means no reception: the region begins anew at the default one, without the places before it.
  const { latitude } = calculateRegionForActivity([place(10, 4), place(0, 4), place(51, 4)]);
  expect(latitude).toBe((DEFAULT_REGION.latitude + 51) / 2);
});
