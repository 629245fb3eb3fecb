/** Until when each of the things under way may take, in milliseconds since 1970. */
const waits = new Set<{ until: number }>();

/** Notes that the work may take so many milliseconds without a word: a picture on a weak line, a chat that connects. */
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
