import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { BffMessage } from '../BffMessage';
import { locationActionTypes } from '../driverBFFRoutes';
import { type HttpAction, httpActions } from '../HttpResponse';
import type { QueuedRequest } from './bffQueueDbHelper';

const actions: readonly HttpAction[] = Object.values(httpActions);

/** Whether the row has an address and a method. A row without them would hold up all others for ever. */
export function canBeSent({ route, httpAction }: QueuedRequest): boolean {
  return /^(https?:\/\/[\w.-]+(:\d+)?(\/|$)|\/)/i.test(route) && actions.includes(httpAction);
}

/**
 * The message that a row of the queue was written from. Headers and context that cannot be read are left out: the
 * driver's own entries are in the body, which goes out as it is.
 */
export function messageFromQueue(row: QueuedRequest): BffMessage {
  const message = new BffMessage(
    row.route,
    row.type === locationActionTypes.setLocation ? stampWithNow(row) : (row.requestBody ?? undefined),
    row.type,
    parse(row, 'extraData'),
    row.httpAction,
    row.priority,
    readHeaders(row),
  );
  message.writtenAt = row.timeStamp;
  message.vehicleId = row.vehicleId ?? undefined;
  return message;
}

function readHeaders(row: QueuedRequest): Record<string, string> | undefined {
  const headers = parse(row, 'headers') as Record<string, string> | undefined;
  try {
    // Throws if a header is invalid.
    if (headers) new Headers(headers);
    return headers;
  } catch (error) {
    logUnreadable(row, 'headers', error);
    return undefined;
  }
}

/** The body of a position report, with the present time as the time of sending. */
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
    logUnreadable(row, column, error);
    return undefined;
  }
}

function logUnreadable({ id, type }: QueuedRequest, column: string, error: unknown): void {
  const message = `BFFClient | unreadable ${column} of queued message ${id} (${type}): `;
  logger.error(LogFeatures.COMMUNICATION, message, error);
}
