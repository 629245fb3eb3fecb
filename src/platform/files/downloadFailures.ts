/** The status with which a server has refused a download. Phones report it only in the text of the error. */
function statusOf(error: unknown): number {
  const message = error instanceof Error ? error.message : '';
  return Number(/(?:status:?|answered(?: with)?) (\d{3})\b/.exec(message)?.[1]);
}

/** The file no longer exists on the server. */
export const isFileGone = (error: unknown): boolean => [404, 410].includes(statusOf(error));

/** The token in the address has expired. */
export const isTokenRefused = (error: unknown): boolean => statusOf(error) === 401;
