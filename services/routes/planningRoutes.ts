import { fieldsOf } from '../fieldsOf';
import { type Router, refusal, type ServiceHandler } from '../Router';
import { withToken } from '../withToken';

/**
 * Takes what the driver does with the planning. `switches.arrived` lists it; over HTTP that is
 * GET /test/arrived?path=/v1/api/planning
 */
export function addPlanningRoutes(router: Router): void {
  const on = (path: string, ...fields: string[]) =>
    router.on('POST', `/v1/api/planning/${path}`, taking(...fields));
  // The planning itself comes by the vehicle's real-time channel.
  on('syncplanning', 'vehicleId');
  on('updatePlanning', 'vehicleId', 'vehicleTransferId', 'statuses');
  on('consultation', 'vehicleId', 'planningId', 'planningIdType');
  on('createPlanningItem', 'vehicleId', 'vehiclePlanningId', 'parentPlanningId', 'display');
}

function taking(...fields: string[]): ServiceHandler {
  return withToken(({ body }) => {
    const report = fieldsOf(body);
    const missing = fields.find((field) => report[field] === undefined);
    return missing ? refusal(400, `The report has no ${missing}`, missing) : { body: {} };
  });
}
