import type { Entry } from '../entries/Entry';
import type { InstructionReference } from '../values/InstructionReference';

export interface QuestionPathProvider {
  /**
   * The entries of the sub-path that the reference names, or nothing when there is no such path. An entry of a
   * kind that this app does not know leaves an empty place.
   */
  getQuestionPathAsync(reference: InstructionReference): Promise<(Entry | undefined)[] | undefined>;
}
