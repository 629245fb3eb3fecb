import { LogFeatures } from '../logging/LogFeatures';
import { logger } from '../logging/logger';
import { BffMessage } from './BffMessage';
import type { QueuedRequest } from './bffQueueDbHelper';
import { locationActionTypes } from './driverBFFRoutes';

/**
 * The message that a row of the queue was written from. What cannot be read of its additions is left out: the
 * driver's own entries are in the body, and that goes out as it is.
 */
export function messageFromQueue(row: QueuedRequest): BffMessage {
  return new BffMessage(
    row.route,
    row.type === locationActionTypes.setLocation ? stampWithNow(row) : (row.requestBody ?? undefined),
    row.type,
    parse(row, 'extraData'),
    row.httpAction,
    row.priority,
    parse(row, 'headers') as Record<string, string> | undefined,
  );
}

/** A position report says when it was sent. */
function stampWithNow(row: QueuedRequest): string | undefined {
  const report = parse(row, 'requestBody') as { header?: object } | undefined;
  if (!report) return row.requestBody ?? undefined;
  return JSON.stringify({ ...report, header: { ...report.header, positionUnixTime: Date.now() } });
}

function parse(row: QueuedRequest, column: 'requestBody' | 'extraData' | 'headers'): unknown {
  const text = row[column];
  if (text === null) return undefined;
  try {
    return JSON.parse(text) ?? undefined;
  } catch (error) {
    logger.error(
      LogFeatures.COMMUNICATION,
      `BFFClient | unreadable ${column} of queued message ${row.id} (${row.type}): `,
      error,
    );
    return undefined;
  }
}
