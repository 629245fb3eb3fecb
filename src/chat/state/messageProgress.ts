import { messageStatusCode } from './chatCodes';

const { SENT, DELIVERED, READ, SENDING, FAILED } = messageStatusCode;

/** From the driver's phone to the eyes of the other side. */
const way: readonly number[] = [FAILED, SENDING, SENT, DELIVERED, READ];

/**
 * The states that a report takes a message out of. Reports come late and more than once, and one of them must not make
 * a message that was read look as if it had only been sent.
 */
export const statesBefore = (status: number): readonly number[] =>
  status === FAILED ? [FAILED, SENDING] : way.slice(0, way.indexOf(status));
