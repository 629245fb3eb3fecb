/** With which status a server has refused a download. Phones tell it only in their words. */
function statusOf(error: unknown): number {
  const message = error instanceof Error ? error.message : '';
  return Number(/(?:status:?|answered(?: with)?) (\d{3})\b/.exec(message)?.[1]);
}

/** There is no such file any more. */
export const isFileGone = (error: unknown): boolean => [404, 410].includes(statusOf(error));

/** The address held a token that counts no longer. */
export const isTokenRefused = (error: unknown): boolean => statusOf(error) === 401;
