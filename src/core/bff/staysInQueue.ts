/** Request timeout, too many requests, a backend or gateway that is away: the same request is welcome later. */
const passingStatuses: readonly number[] = [408, 429, 502, 503, 504];

/** Whether a queued request that gets this answer is kept and goes out again. */
export function staysInQueue(statusCode: number): boolean {
  return passingStatuses.includes(statusCode);
}
