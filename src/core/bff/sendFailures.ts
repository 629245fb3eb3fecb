/** The offline queue is already being sent. Harmless: the caller need not try again. */
export class AlreadySendingError extends Error {
  override name = 'AlreadySendingError';
}

export function isAlreadySending(error: unknown): boolean {
  return error instanceof Error && error.name === 'AlreadySendingError';
}

/** The request can never be sent, whatever becomes of network and backend. */
export class UnsendableError extends Error {
  override name = 'UnsendableError';
}

/** The client rejects with this text when a request waits in the queue until the network is back. */
export const waitsForNetwork = 'not sending message because no internet connection';

/** Request timeout, too many requests, a backend or gateway that is away: the same request is welcome later. */
const passingStatuses: readonly number[] = [408, 429, 502, 503, 504];

/** Whether a queued request that gets this answer is kept and goes out again. */
export function staysInQueue(statusCode: number): boolean {
  return passingStatuses.includes(statusCode);
}
