import { BFFClient } from '@/core/bff/BFFClient';
import { BffMessage, messagePriorities } from '@/core/bff/BffMessage';
import { driverBFFRoutes } from '@/core/bff/driverBFFRoutes';
import { httpActions, isStatusOk } from '@/core/bff/HttpResponse';
import { inOneForm, type ScheduleLeg } from './scheduleRecords';

/** No receiver takes the answer: it is only for the caller. */
const messageType = 'FIND_LEG';

/** Asks the office for a trip, whoever has it now. Resolves with null if there is none, and rejects without its answer. */
export async function findLeg(ids: { tripId: string; legId: string }): Promise<ScheduleLeg | null> {
  const route = driverBFFRoutes.getLegByLegId(ids);
  const { get } = httpActions;
  const answer = await BFFClient.sendMessage(
    new BffMessage(route, undefined, messageType, undefined, get, messagePriorities.high),
  );
  if (answer && isStatusOk(answer.statusCode)) return inOneForm(answer.json as ScheduleLeg);
  if (answer?.statusCode === 404) return null;
  throw new Error(`No word on ${ids.legId}: ${answer?.statusCode}`);
}
