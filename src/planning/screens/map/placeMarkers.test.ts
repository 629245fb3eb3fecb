import { expect, it } from 'vitest';
import { DEFAULT_REGION } from '@/core/map/mapConfig';
import { calculateRegionToFocus, findStatusOfMarkers, getPlacesGeoLocation } from './placeMarkers';

const places = [510_000, 0, 512_000, 513_000].map((Latitude, index) => ({
  PlanningId: 10 + index,
  ParentId: 1,
  Latitude,
  Longitude: 40_000,
  Jobs: [],
  Products: [],
}));

it('a place without a position has no marker, and the others keep their letters', () => {
  expect(getPlacesGeoLocation(places).map(({ id, lat, lon }) => [id, lat, lon])).toEqual([
    [0, 51, 4],
    [2, 51.2, 4],
    [3, 51.3, 4],
  ]);
});

it('a place is busy or done, and done with its trip', () => {
  const statuses = (...finishedTrips: number[]) =>
    findStatusOfMarkers(
      getPlacesGeoLocation(places),
      { inProgress: 12, completed: [10] },
      { completed: finishedTrips },
    ).map(({ isBusy, isCompleted }) => `${isBusy ? 'busy' : ''}${isCompleted ? 'done' : ''}`);
  expect(statuses()).toEqual(['done', 'busy', '']);
  expect(statuses(1)).toEqual(['done', 'done', 'done']);
});

const place = { id: 0, lat: 51, lon: 4 };
const driver = (north: number, east: number) => ({ id: -1, lat: 51 + north, lon: 4 + east });
const zoomedIn = { latitude: 0, longitude: 0, latitudeDelta: 0.01, longitudeDelta: 1 };

it.each([
  ['nothing', [], -1, false, undefined, [DEFAULT_REGION.latitudeDelta, DEFAULT_REGION.longitudeDelta]],
  ['one place', [place], -1, true, undefined, [0.0005, 0.0005]],
  ['all there is', [place, driver(0.1, 0.2)], -1, true, undefined, [0.115, 0.23]],
  ['a given place and the driver', [place, driver(0.1, 0.1)], 0, false, undefined, [0.215, 0.215]],
  ['them on one latitude', [place, driver(0.003, 0.2)], 0, false, undefined, [0.00345, 0.23]],
  ['a picked place', [place, driver(1, 1)], 0, true, undefined, [0.0922, 0.0421]],
  ['it no wider than before', [place], 0, true, zoomedIn, [0.01, 0.0421]],
])('the map shows %s', (_, points, selectedId, follows, current, spans) => {
  const { latitudeDelta, longitudeDelta } = calculateRegionToFocus(points, selectedId, current, follows);
  expect([latitudeDelta, longitudeDelta]).toEqual(spans.map((span) => expect.closeTo(span, 6)));
});
