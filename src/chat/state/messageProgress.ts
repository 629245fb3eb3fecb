import { messageStatusCode } from './chatCodes';

const { SENT, DELIVERED, READ, SENDING, FAILED } = messageStatusCode;

/** The states of a message in their order. */
const way: readonly number[] = [FAILED, SENDING, SENT, DELIVERED, READ];

/**
 * The states that a report of this status may replace. Reports come late and more than once, and a message that was
 * read must not look merely sent again.
 */
export const statesBefore = (status: number): readonly number[] =>
  status === FAILED ? [FAILED, SENDING] : way.slice(0, way.indexOf(status));
