import type { BffMessage } from './BffMessage';
import { bffTimes } from './bffTimes';

/** A report of what the driver did. The office takes that for done just now, unless the report names a time. */
export interface TimedReport {
  isOfflineFeedback: boolean;
  /** When the driver did it, in ISO 8601. */
  offlineFeedbackTime: string | null;
}

/** Looks for the words only: pictures wait in the queue too, and are too large to be parsed for this. */
export const claimsToBeOnTime = ({ body }: BffMessage): boolean =>
  body?.includes('"isOfflineFeedback":false') ?? false;

/** The phone may have shown a signal in a dead spot, and the report says nothing of the time that it has waited. */
export function dateLateReport(message: BffMessage): void {
  const { body, writtenAt } = message;
  if (!body || !claimsToBeOnTime(message) || Date.now() - writtenAt < bffTimes.onTime) return;
  const time: TimedReport = {
    isOfflineFeedback: true,
    offlineFeedbackTime: new Date(writtenAt).toISOString(),
  };
  message.body = JSON.stringify({ ...JSON.parse(body), ...time });
}
