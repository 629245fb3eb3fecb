import type { BufferProvider, QuestionPathBuffers } from 'questionpath';

export class BufferProviderImpl implements BufferProvider {
  constructor(private readonly buffers: QuestionPathBuffers) {}

  getBuffers(): QuestionPathBuffers {
    return this.buffers;
  }
}
