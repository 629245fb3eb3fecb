/*
 * Answers the requests by which an app chooses a driver's activity, reads the history of past ones
 * and looks up the address of a stop. Definitions and places come from the fixed activity data,
 * while what a driver does is kept in the log that the caller passes in. The handlers hold no
 * state of their own, so a request sees the effects of earlier ones through that log.
 */
import type { Drivers } from '../Drivers';
import { fieldsOf, type Router, refusal } from '../Router';
import { withToken } from '../withToken';
import type { ActivityLog } from './ActivityLog';
import { activities } from './activityData';

/** The activities of the fleet's drivers, and the addresses of the places where they stopped. */
export function addActivityRoutes(router: Router, drivers: Drivers, log: ActivityLog): void {
  router.on(
    'GET',
    '/v3/drivers/:driverId/activities',
    withToken(({ parameters, query }) => {
      // Date.parse gives NaN for a missing or unreadable value, which the next line catches. If
      // both are missing, the refusal names "from".
      const [from, until] = ['from', 'until'].map((name) => Date.parse(query.get(name) ?? ''));
      if (!from || !until) return refusal(400, 'The period is missing', from ? 'until' : 'from');
      return { body: { trips: log.history(String(parameters.driverId), from, until) } };
    }),
  );
  router.on(
    'GET',
    '/v3/activity-definitions',
    withToken(() => ({ body: activities.definitions })),
  );
  router.on(
    'POST',
    '/v1/assets/:assetId/activities',
    withToken((request) => {
      const { activityDefinitionId, registeredOn } = fieldsOf(request.body);
      const definition = activities.definitions.find(
        (candidate) => candidate.activityDefinitionId === activityDefinitionId,
      );
      if (!definition) return refusal(400, 'There is no such activity', 'activityDefinitionId');
      const driverId = drivers.of(request)?.driverId ?? '';
      const start = Date.parse(String(registeredOn));
      // The log decides whether the driver may use the vehicle, and its refusal becomes a 409.
      const isTaken = log.start(driverId, String(request.parameters.assetId), definition.activityName, start);
      return isTaken ? { body: {} } : refusal(409, 'The driver does not have this vehicle', 'assetId');
    }),
  );
  router.on(
    'POST',
    '/v2/api/activity/update',
    withToken(({ body }) => {
      const { updateType, id, value } = fieldsOf(body);
      // Other update types change nothing, but get the same empty answer.
      if (updateType === 'comments') log.comments.set(String(id), String(value));
      return { body: {} };
    }),
  );

  // The position has the longitude first, as in "4.48,51.92". Both numbers must equal those of a
  // place exactly, and an unknown position gives an empty list of features instead of an error.
  router.on('GET', '/geocoding/v5/mapbox.places/:position.json', ({ parameters }) => {
    const [longitude, latitude] = String(parameters.position).split(',').map(Number);
    const place = activities.places.find(
      (candidate) => candidate.latitude === latitude && candidate.longitude === longitude,
    );
    return {
      body: { query: [longitude, latitude], features: place ? [{ place_name: place.address }] : [] },
    };
  });
}
