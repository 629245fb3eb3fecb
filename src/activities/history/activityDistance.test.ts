import { expect, it } from 'vitest';
import { getDistance, getDistanceFromMileage } from './activityDistance';
import { isPositionValid } from './data/getAddress';

const place = (latitude: number, longitude: number) => ({ latitude, longitude });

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

it('only a known position on earth is valid', () => {
  const positions = [place(0, 0), place(91, 5), place(5, 181), {}, null, place(0, 5), place(-90, 180)];
  expect(positions.map(isPositionValid)).toEqual([false, false, false, false, false, true, true]);
});
