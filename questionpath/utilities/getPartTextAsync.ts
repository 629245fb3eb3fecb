import type { BufferProvider } from '../buffers/BufferProvider';
import type { TextProvider } from '../collaborators';
import type { MessagePart, TextPart } from '../values/entryValues';

/** The text that a part of a message stands for. A fixed text wins over a buffer. */
export async function getPartTextAsync(
  part: MessagePart | TextPart,
  bufferProvider: BufferProvider,
  textProvider: TextProvider,
): Promise<string | undefined> {
  if (part.fixedTextId > 0) return textProvider.getTextByIdAsync(part.fixedTextId);
  return part.textBuffer && bufferProvider.getBuffers().getString(part.textBuffer);
}
