import { type BufferReference, BufferType, type FontStyleType, type TextPart } from 'questionpath';
import { serverText } from '../serverText';
import type { QuestionPathState } from '../state/QuestionPathState';

/** The buffers as the question-path state holds them. */
export type BufferMaps = Pick<QuestionPathState, 'intBuffers' | 'doubleBuffers' | 'stringBuffers'>;

export function getBufferValue(
  reference: BufferReference,
  { intBuffers, doubleBuffers, stringBuffers }: BufferMaps,
): number | string | undefined {
  switch (reference.type) {
    case BufferType.Int:
      return intBuffers.get(reference.index);
    case BufferType.Double:
      return doubleBuffers.get(reference.index);
    default:
      return stringBuffers.get(reference.index);
  }
}

export interface ComposedPart {
  text: string;
  fontStyle: FontStyleType;
}

/**
 * The texts of an info message with the values of the buffers, as one text or as one piece for each part. Sorts the
 * given list, which the answer then records.
 */
export function composeText(parts: TextPart[], buffers: BufferMaps, asOneText: true): string;
export function composeText(parts: TextPart[], buffers: BufferMaps, asOneText?: false): ComposedPart[];
export function composeText(
  parts: TextPart[],
  buffers: BufferMaps,
  asOneText = false,
): string | ComposedPart[] {
  const pieces = parts
    .sort((a, b) => a.order - b.order)
    .map(({ fixedTextId, textBuffer, newLineAfter, fontStyle }) => {
      const fixedText = fixedTextId > 0 ? (serverText(fixedTextId) ?? ' ') : '';
      const value = textBuffer ? (getBufferValue(textBuffer, buffers) ?? ' ') : '';
      return { text: `${fixedText}${value}${newLineAfter ? '\n' : ''}`, fontStyle };
    });
  return asOneText ? pieces.map(({ text }) => text).join('') : pieces;
}
