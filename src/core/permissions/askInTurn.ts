import { withinTime } from '../utils/withinTime';

/** So long a question may hold up the next one. Android can lose the answer to one. */
const longestQuestion = 60_000;

let last: Promise<unknown> = Promise.resolve();

/**
 * Puts a question of the system's to the driver when the one before is answered. Android shows one at a time, and
 * takes any other for refused for good.
 */
export function askInTurn<Answer>(ask: () => Promise<Answer>): Promise<Answer> {
  const answer = last.then(ask);
  last = last.then(() => withinTime(longestQuestion, answer)).catch(() => undefined);
  return answer;
}
