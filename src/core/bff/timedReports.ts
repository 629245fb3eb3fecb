import type { BffMessage } from './BffMessage';
import { bffTimes } from './bffTimes';

/** The time in a report of what the driver did. Without a time the office takes it for done just now. */
export interface TimedReport {
  isOfflineFeedback: boolean;
  /** When the driver did it, in ISO 8601. */
  offlineFeedbackTime: string | null;
}

/**
 * Whether the report says "just now". Searches the text, since bodies with pictures are too large to be parsed for
 * this.
 */
export const claimsToBeOnTime = ({ body }: BffMessage): boolean =>
  body?.includes('"isOfflineFeedback":false') ?? false;

/**
 * Puts the time of the driver's step into a report that has waited and still says "just now". The phone may have shown
 * a signal in a dead spot when the report was written.
 */
export function dateLateReport(message: BffMessage): void {
  const { body, writtenAt } = message;
  if (!body || !claimsToBeOnTime(message) || Date.now() - writtenAt < bffTimes.onTime) return;
  const time: TimedReport = {
    isOfflineFeedback: true,
    offlineFeedbackTime: new Date(writtenAt).toISOString(),
  };
  message.body = JSON.stringify({ ...JSON.parse(body), ...time });
}
