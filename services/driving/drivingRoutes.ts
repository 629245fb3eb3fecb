/*
 * Answers requests for driving times and graded trips from generated data. The chosen state and
 * the trips of each driver live in variables that the routes share, until a reset clears both. The
 * trip list and the rank filter the same stored month, so they agree for the same driver and
 * dates.
 */
import type { Fleet } from '../Fleet';
import { fieldsOf, type Router, refusal } from '../Router';
import type { TestSwitches } from '../TestSwitches';
import { withToken } from '../withToken';
import { type EcoTrip, monthOfTrips, rankedDrivers, rankOf } from './ecoTrips';
import { demoState, driverStates, remainingTimesOf } from './remainingTimes';

/**
 * The remaining driving times of a driver, and the grades of his drives. For tests:
 *
 *     POST /test/remainingTimes   {"state": "fresh"}, "nearLimit" or "overLimit"
 */
export function addDrivingRoutes(router: Router, fleet: Fleet, switches: TestSwitches): void {
  let state: keyof typeof driverStates | undefined;
  const trips = new Map<string, EcoTrip[]>();
  switches.onReset(() => {
    state = undefined;
    trips.clear();
  });

  const tripsOf = (query: URLSearchParams) => {
    const [driverId = '', first = '', last = ''] = ['driverId', 'startDate', 'endDate'].map(
      (name) => query.get(name) ?? '',
    );
    // Generated once per driver and then kept, so a trip id from one page can still be found for
    // the next.
    const all = trips.get(driverId) ?? monthOfTrips(driverId, fleet);
    trips.set(driverId, all);
    // Dates are compared as text. The end is compared with the day alone, so an afternoon trip on
    // the end day still passes.
    return all.filter(({ tripStartDate }) => tripStartDate >= first && tripStartDate.slice(0, 10) <= last);
  };

  router.on('POST', '/test/remainingTimes', ({ body }) => {
    const name = String(fieldsOf(body).state);
    if (!Object.hasOwn(driverStates, name)) return refusal(400, 'There is no such state', 'state');
    state = name as keyof typeof driverStates;
    return { status: 204 };
  });
  router.on(
    'GET',
    '/v2/api/remainingTimes',
    withToken(() => ({
      body: { data: { remainingTimes: remainingTimesOf(state ? driverStates[state] : demoState()) } },
    })),
  );
  router.on(
    'GET',
    '/v2/api/trips',
    withToken(({ query }) => {
      const all = tripsOf(query);
      // An absent or unknown `after` gives -1 + 1 = 0, which is the first page.
      const from = all.findIndex(({ tripId }) => tripId === query.get('after')) + 1;
      const items = all.slice(from, from + Number(query.get('limit') ?? 10));
      return { body: { items, next: from + items.length < all.length ? items.at(-1)?.tripId : undefined } };
    }),
  );
  router.on(
    'GET',
    '/v2/api/rank',
    withToken(({ query }) => {
      const all = tripsOf(query);
      // NaN for an empty list, but then the answer leaves out the rank.
      const average = all.reduce((sum, { score }) => sum + score, 0) / all.length;
      return { body: all.length > 0 ? { overallRank: { rank: rankOf(average), total: rankedDrivers } } : {} };
    }),
  );
}
