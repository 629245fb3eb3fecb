/** The latest expected end of each piece of work under way, in milliseconds since 1970. */
const waits = new Set<{ until: number }>();

/**
 * Notes that the work may take up to `limit` milliseconds, such as a picture on a weak line or a chat that connects.
 */
export async function mayTake<Result>(limit: number, work: Promise<Result>): Promise<Result> {
  const wait = { until: Date.now() + limit };
  waits.add(wait);
  try {
    return await work;
  } finally {
    waits.delete(wait);
  }
}

/** Milliseconds for which silence is still no sign of a failure. */
export const longestWait = (): number => Math.max(0, ...[...waits].map(({ until }) => until - Date.now()));
