import type { BufferReference } from '../buffers/BufferReference';

/** One part of the text message that a question path composes. */
export class MessagePart {
  constructor(
    public order: number,
    public fixedTextId: number,
    public textBuffer: BufferReference | undefined,
    public newLineAfter: boolean,
  ) {}
}
