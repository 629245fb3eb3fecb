import type { BufferProvider, TextProvider } from '../collaborators';
import type { ChoiceDetailBase } from '../values/choiceDetails';
import type { MessagePart, TextPart } from '../values/entryValues';

/** A part of the text, counted from 0; without a length up to its end. What lies outside the text is left out. */
export function takePart(text: string, start: number, length?: number): string {
  if (length === undefined) return text.substring(start);
  return length > 0 ? text.substring(start, start + length) : '';
}

/** The text that a part of a message stands for. A fixed text wins over a buffer. */
export async function getPartTextAsync(
  part: MessagePart | TextPart,
  bufferProvider: BufferProvider,
  textProvider: TextProvider,
): Promise<string | undefined> {
  if (part.fixedTextId > 0) return textProvider.getTextByIdAsync(part.fixedTextId);
  return part.textBuffer && bufferProvider.getBuffers().getString(part.textBuffer);
}

/** An option that shows a buffer can do without a text of its own. */
export async function getOptionTextAsync(
  option: ChoiceDetailBase,
  textProvider: TextProvider,
): Promise<string | undefined> {
  return option.textId ? textProvider.getTextByIdAsync(option.textId) : undefined;
}
