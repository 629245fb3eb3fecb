import { expect, it } from 'vitest';
import { measured } from './measured';

it.each([
  { system: 'Android', what: 'drives', speed: 22, heading: 90, known: 22 },
  { system: 'Android', what: 'stands, or does not know its speed', speed: 0, heading: 0, known: undefined },
  { system: 'Android', what: 'has just stopped', speed: 0, heading: 90, known: 0 },
  { system: 'iOS', what: 'stands', speed: 0, heading: -1, known: 0 },
  { system: 'iOS', what: 'does not know its speed', speed: -1, heading: -1, known: undefined },
])('a phone with $system that $what says $speed', ({ speed, heading, known }) => {
  const coords = { latitude: 52, longitude: 5, altitude: null, accuracy: 5, altitudeAccuracy: null };
  expect(measured({ timestamp: 1, coords: { ...coords, speed, heading } }).speed).toBe(known);
});
