import type { Entry, InstructionReference, QuestionPathProvider } from 'questionpath';

export abstract class FormBuilder {
  constructor(protected readonly questionPathProvider: QuestionPathProvider) {}

  /** A reference that leads nowhere gives an empty path. */
  protected async getSubPath(reference: InstructionReference | undefined): Promise<(Entry | undefined)[]> {
    if (!reference) return [];
    return (await this.questionPathProvider.getQuestionPathAsync(reference)) ?? [];
  }

  protected sortQuestionPath(entries: readonly (Entry | undefined)[]): Entry[] {
    return entries.filter((entry) => entry !== undefined).sort((one, other) => one.id - other.id);
  }
}
