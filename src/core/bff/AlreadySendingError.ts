/** The offline queue is already being sent. Harmless: whoever asked need not ask again. */
export class AlreadySendingError extends Error {
  override name = 'AlreadySendingError';
}

export function isAlreadySending(error: unknown): boolean {
  return error instanceof Error && error.name === 'AlreadySendingError';
}
