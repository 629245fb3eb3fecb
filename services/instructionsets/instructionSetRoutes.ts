import { type Router, refusal } from '../Router';
import type { Schedule } from '../schedule/Schedule';
import { withToken } from '../withToken';
import { driverDay, driverDayVersion } from './driverDay';
import { pack } from './InstructionSetWriter';

/** Instruction sets: one for the customer on the older platform, one for each workflow on the fleet platform. */
export function addInstructionSetRoutes(router: Router, schedule: Schedule): void {
  router.on(
    'GET',
    '/v1/instructionsets/:version',
    withToken(({ parameters, query }) => {
      if (!query.get('vehicleId')) return refusal(400, 'The vehicle is missing', 'vehicleId');
      // The app sends 0 when it has no set, and -1 when it wants one in any case.
      const isCurrent = Number(parameters.version) === driverDayVersion;
      return { body: { id: driverDayVersion, ...(!isCurrent && { instructionset: pack(driverDay()) }) } };
    }),
  );
  router.on(
    'POST',
    '/v1/instructionsets/:version/reply',
    withToken(({ body }) => {
      const { vehicleId, status } = (body ?? {}) as Record<string, unknown>;
      return vehicleId && status ? { body: {} } : refusal(400, 'The vehicle or the status is missing');
    }),
  );
  router.on(
    'GET',
    '/v2/workflows/:id',
    withToken(({ parameters }) => {
      const workflow = schedule.workflows.find(({ id }) => id === parameters.id);
      if (!workflow) return refusal(404, 'There is no such workflow', 'id');
      const { id, versionId, questionPathId, xml } = workflow;
      const definition = { id, versionId, deviceXmlQuestionPathId: questionPathId, deviceXml: pack(xml) };
      return { body: schedule.write(definition) };
    }),
  );
}
