import { type BufferReference, BufferType } from 'questionpath';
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
