import type { Dispatch } from '../messaging/Dispatch';
import { fieldsOf, type Router, refusal, type ServiceHandler } from '../Router';
import { withToken } from '../withToken';

/**
 * Receives the driver's answers, scans and closed paths. `switches.arrived` lists them, or over HTTP GET
 * /test/arrived?path=/v1/actions
 */
export function addQuestionPathRoutes(router: Router, dispatch: Dispatch): void {
  router.on('POST', '/v1/actions/questionpathfeedback', taking('vehicleId', 'action', 'entryFeedbacks'));
  router.on('POST', '/v1/actions/closequestionpath', (request) => {
    dispatch.greet(Number(fieldsOf(request.body).vehicleId));
    return taking('vehicleId', 'action', 'reason')(request);
  });
  router.on('POST', '/v1/actions/docscans/upload', taking('vehicleId', 'uid', 'images'));
}

/** Accepts a report that has these fields. */
function taking(...fields: string[]): ServiceHandler {
  return withToken(({ body }) => {
    const report = (body ?? {}) as Record<string, unknown>;
    const missing = fields.find((field) => !report[field]);
    return missing ? refusal(400, `The report has no ${missing}`, missing) : { body: {} };
  });
}
