import { fieldsOf, type Router, refusal, type ServiceRequest } from '../Router';
import { withToken } from '../withToken';
import type { PlanningOffice } from './PlanningOffice';
import { findPaper } from './papers';

type Take = (report: Record<string, unknown>, request: ServiceRequest) => void;

/**
 * Receives the driver's reports about the planning. `switches.arrived` lists them, or over HTTP GET
 * /test/arrived?path=/v1/api/planning
 */
export function addPlanningRoutes(router: Router, office: PlanningOffice): void {
  const on = (path: string, fields: string[], take?: Take) =>
    router.on(
      'POST',
      `/v1/api/planning/${path}`,
      withToken((request) => {
        const report = fieldsOf(request.body);
        const missing = fields.find((field) => report[field] === undefined);
        if (missing) return refusal(400, `The report has no ${missing}`, missing);
        take?.(report, request);
        return { body: {} };
      }),
    );

  // The planning is sent on the vehicle's real-time channel.
  on('syncplanning', ['vehicleId'], ({ vehicleId }, { headers }) =>
    office.sync(Number(vehicleId), `http://${headers.host}`),
  );
  on('updatePlanning', ['vehicleId', 'vehicleTransferId', 'statuses'], ({ vehicleId, statuses }) => {
    for (const { planningId, status } of [statuses].flat().map(fieldsOf)) {
      office.takeStatus(Number(vehicleId), Number(planningId), Number(status));
    }
  });
  on('consultation', ['vehicleId', 'planningId', 'planningIdType']);
  on('createPlanningItem', ['vehicleId', 'vehiclePlanningId', 'parentPlanningId', 'display']);

  router.on('GET', '/documents/:name', ({ parameters }) => {
    const bytes = findPaper(String(parameters.name));
    return bytes ? { file: { type: 'application/pdf', bytes } } : refusal(404, 'There is no such document');
  });
}
