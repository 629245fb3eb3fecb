/*
 * Hands out the question path buffers to code that holds only this interface.
 */
import type { QuestionPathBuffers } from './QuestionPathBuffers';

export interface BufferProvider {
  getBuffers(): QuestionPathBuffers;
}
