import { expect, it } from 'vitest';
import { getDistance, getDistanceFromMileage } from './activityDistance';
import { isPositionValid } from './getAddress';
import { calculateRegionForActivity, DEFAULT_REGION } from './mapRegions';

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
  // A unit without reception: what came before it does not count.
  const { latitude } = calculateRegionForActivity([place(10, 4), place(0, 4), place(51, 4)]);
  expect(latitude).toBe((DEFAULT_REGION.latitude + 51) / 2);
});

it.each([
  [100, 150, 50],
  [null, 150, 150],
  [-1, 150, 150],
  [100, 0, 0],
  [100, null, 0],
])('from mileage %s to %s are %i km', (start, end, distance) => {
  expect(getDistanceFromMileage(start, end)).toBe(distance);
});

it('an activity that runs has a distance up to where the vehicle is', () => {
  const startPosition = place(52, 5);
  expect(getDistance({ startPosition })).toBe('');
  expect(getDistance({ startPosition }, place(52.1, 5))).toBe('11.13 km');
});

it('a position must be on earth and known', () => {
  const positions = [place(0, 0), place(91, 5), place(5, 181), {}, null, place(0, 5), place(-90, 180)];
  expect(positions.map(isPositionValid)).toEqual([false, false, false, false, false, true, true]);
});
