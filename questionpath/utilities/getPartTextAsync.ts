import type { BufferProvider } from '../buffers/BufferProvider';
import type { TextProvider } from '../collaborators/TextProvider';
import type { MessagePart } from '../values/MessagePart';
import type { TextPart } from '../values/TextPart';

/** The text that a part of a message stands for. A fixed text wins over a buffer. */
export async function getPartTextAsync(
  part: MessagePart | TextPart,
  bufferProvider: BufferProvider,
  textProvider: TextProvider,
): Promise<string | undefined> {
  if (part.fixedTextId > 0) return textProvider.getTextByIdAsync(part.fixedTextId);
  return part.textBuffer && bufferProvider.getBuffers().getString(part.textBuffer);
}
