import type { BufferReference } from '../buffers/BufferReference';
import type { FontStyleType } from '../enumerations/FontStyleType';

/** One part of the title or body of an info message. */
export class TextPart {
  constructor(
    public order: number,
    public fixedTextId: number,
    public textBuffer: BufferReference | undefined,
    public fontStyle: FontStyleType,
    public newLineAfter: boolean,
  ) {}
}
