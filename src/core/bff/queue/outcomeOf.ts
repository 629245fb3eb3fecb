import { type ErrorBody, type HttpResponse, httpStatusCodes, isDecision, isStatusOk } from '../HttpResponse';
import { maxTimeToKeepMessagesInTheQueue } from './bffQueueDbHelper';

/**
 * What becomes of a request that must not be lost:
 *
 * - `done`: the backend has it.
 * - `refused`: the backend itself does not take it.
 * - `later`: the answer decides nothing about this request. It keeps its place while the backend is away. When the
 *   backend is there, the request is set aside for a while and the others pass, except those that build on it.
 * - `never`: it was tried for two days.
 */
export type Outcome = 'done' | 'refused' | 'later' | 'never';

/** Statuses that come from gateways, token checks and servers under load, and decide nothing, whatever their body. */
const saysNothing: readonly number[] = [httpStatusCodes.unAuthorized, 408, 429];

/** `triedFor`: for how many milliseconds the backend had been failing on the request before this try. */
export function outcomeOf(answer: HttpResponse, triedFor: number): Outcome {
  if (isStatusOk(answer.statusCode)) return 'done';
  if (isRefusal(answer)) return 'refused';
  return triedFor < maxTimeToKeepMessagesInTheQueue ? 'later' : 'never';
}

/**
 * Some statuses are a refusal whatever comes with them. The others, such as 403 and 404, a gateway gives as well, but only
 * the backend lists what is wrong: the JSON of a gateway has a message at most.
 */
function isRefusal({ statusCode, json, form }: HttpResponse): boolean {
  if (isDecision(statusCode)) return form !== 'page';
  const { message, errors } = (json ?? {}) as Partial<ErrorBody>;
  const hasReason = form === 'json' && typeof message === 'string' && Array.isArray(errors);
  return hasReason && statusCode < 500 && !saysNothing.includes(statusCode);
}
