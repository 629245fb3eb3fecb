/*
 * Lets a driver read his legs and report on them, while the `/test` routes change the same
 * `Schedule` as the office would. Legs go out through `schedule.write`, which applies the habits
 * of the office; refusals and acknowledgements do not. A report on an action sets the action, then
 * its mission, and ends the leg once all actions in it are finished. `takeStatus` gives an
 * accepted report an answer without `status`, and the handlers tell acceptance from refusal by
 * that.
 */
import {
  actionsOf,
  type ILegStatus,
  type ScheduleLeg,
  type ScheduleLegPage,
} from '@/planning/schedule/data/scheduleRecords';
import type { Driver, Drivers } from '../Drivers';
import { fieldsOf, type Router, refusal, type ServiceAnswer, type ServiceRequest } from '../Router';
import { withToken } from '../withToken';
import type { Schedule } from './Schedule';

const noSuchLeg = refusal(404, 'There is no such leg', 'legId');

/**
 * The trips of the fleet platform. `switches.arrived` lists every feedback. A test plays the office with
 *
 *     PUT    /test/legs/ben@corvanta.test/leg-3   change these fields, or plan a new leg: {"name": "Venlo – Ghent"}
 *     DELETE /test/legs/ben@corvanta.test/leg-3   take the leg away
 */
export function addScheduleRoutes(router: Router, drivers: Drivers, schedule: Schedule): void {
  // The driver is the one `drivers.of` finds for the request; `:driverId` in the path is not
  // consulted. If there is none, an empty record is passed on and `Schedule` falls back on its
  // default id.
  const on = (
    method: string,
    path: string,
    answer: (driver: Partial<Driver>, request: ServiceRequest) => ServiceAnswer,
  ) =>
    router.on(
      method,
      path,
      withToken((request) => answer(drivers.of(request) ?? {}, request)),
    );

  const inItsWay = (body: object): ServiceAnswer => ({ body: schedule.write(body) });

  on('GET', '/v3/drivers/:driverId/legs', (driver, { query }) =>
    inItsWay(pageOf(schedule.listOf(driver), query)),
  );
  on('GET', '/v3/drivers/:driverId/assets/:assetId/legs', (driver, { query, parameters }) => {
    // A leg without an `assetId` is listed for every asset. Filtering comes before paging, so that
    // `totalCount` and `pageCount` describe the filtered list.
    const legs = schedule.listOf(driver).filter(({ assetId }) => !assetId || assetId === parameters.assetId);
    return inItsWay(pageOf(legs, query));
  });
  on('GET', '/v3/trips/:tripId/legs/:legId', (driver, { parameters }) => {
    // Also finds a leg that was handed to a colleague. Feedback uses `find` instead and answers
    // 404 for such a leg.
    const leg = schedule.findAnywhere(driver, parameters.legId);
    return leg ? inItsWay(leg) : noSuchLeg;
  });

  on('PUT', '/v2/trips/:tripId/legs/:legId/feedback', (driver, { parameters, body }) => {
    const leg = schedule.find(driver, parameters.legId);
    const answer = leg ? takeStatus(body, leg) : noSuchLeg;
    // A refused report must not end the leg: a late `pending` on a finished leg gets 409 and
    // leaves it as it is.
    if (leg?.status === 'finished' && !answer.status) schedule.end(driver, leg);
    return answer;
  });
  on(
    'PUT',
    '/v2/trips/:tripId/legs/:legId/missions/:missionId/actions/:instanceId/feedback',
    (driver, { parameters, body }) => {
      const leg = schedule.find(driver, parameters.legId);
      const mission = leg?.missions?.find(({ id }) => id === parameters.missionId);
      // The path names the action by `instanceId`, whereas the workflow feedback below refers to
      // its `id`.
      const action = mission?.actions?.find(({ instanceId }) => instanceId === parameters.instanceId);
      if (!leg || !mission || !action) return refusal(404, 'There is no such action', 'instanceId');
      const answer = takeStatus(body, leg, action);
      if (answer.status) return answer;
      const isDone = ({ status }: { status: ILegStatus }) => status === 'finished';
      // With two actions, the mission is `pending` after the first has finished and `finished`
      // after the second. The leg itself does not become `pending` here.
      mission.status = mission.actions?.every(isDone) ? 'finished' : 'pending';
      if (actionsOf(leg.missions).every(isDone)) schedule.end(driver, leg);
      return answer;
    },
  );
  on('POST', '/v2/workflows/:id/feedback', (driver, { body }) => {
    const report = fieldsOf(body);
    const missing = ['sessionId', 'entryOperation', 'location'].find((field) => !report[field]);
    if (missing) return refusal(400, `The report has no ${missing}`, missing);
    // Only `Completed` closes the session; every other operation leaves it open.
    schedule.setSession(driver, report.sessionId, report.entryOperation !== 'Completed');
    return { body: {} };
  });

  for (const method of ['PUT', 'DELETE']) {
    router.on(method, '/test/legs/:username/:id', ({ parameters: { username, id = '' }, body }) => {
      const driver = drivers.find(username);
      if (!driver) return refusal(404, 'There is no such driver');
      // `id` comes last so that the one in the path wins over an `id` in the body.
      if (method === 'PUT') schedule.save(driver, { ...fieldsOf(body), id });
      else schedule.remove(driver, id);
      return { status: 204 };
    });
  }
}

/** Takes a report about a leg, or about an action in it. */
function takeStatus(body: unknown, leg: ScheduleLeg, item: { status: ILegStatus } = leg): ServiceAnswer {
  const { status, location } = fieldsOf(body);
  if (status !== 'pending' && status !== 'finished') return refusal(400, 'The status is not known', 'status');
  if (!location) return refusal(400, 'The feedback has no location', 'location');
  // After the end of a leg only a repeated status is accepted. If the leg was finished while an
  // action was still `created`, a `finished` for that action gets 409.
  if (leg.status === 'finished' && item.status !== status) return refusal(409, 'The trip is over', 'status');
  item.status = status;
  return { body: {} };
}

/**
 * A missing, zero or unreadable limit becomes 10, and a missing offset 0. For 23 legs with offset
 * 20 the page holds three legs and is page 3 of 3. `nextOffset` is then 30, so it is `totalCount`
 * and not `nextOffset` that shows the end.
 */
function pageOf(legs: ScheduleLeg[], query: URLSearchParams): ScheduleLegPage {
  const limit = Number(query.get('limit')) || 10;
  const offset = Number(query.get('offset'));
  const pagination = {
    currentPage: Math.floor(offset / limit) + 1,
    limit,
    offset,
    nextOffset: offset + limit,
    previousOffset: Math.max(0, offset - limit),
    pageCount: Math.ceil(legs.length / limit),
    totalCount: legs.length,
  };
  const sortedBy = [{ field: 'firstExecutionTime', order: 'ASC' }];
  return { items: legs.slice(offset, offset + limit), metadata: { pagination, sortedBy } };
}
