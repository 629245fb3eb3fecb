import {
  type Entry,
  type InstructionReference,
  InstructionType,
  type QuestionPathProvider,
  QuestionPathType,
} from 'questionpath';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { InstructionSetStore } from '@/instructionset/InstructionSetStore';

/** The sub-paths that entries lead to. */
export class QuestionPathProviderImpl implements QuestionPathProvider {
  constructor(private readonly db: InstructionSetStore) {}

  async getQuestionPathAsync(reference: InstructionReference): Promise<(Entry | undefined)[] | undefined> {
    logger.debug(LogFeatures.QUESTIONPATH, 'QuestionPathProviderImpl | getQuestionPathAsync: ', reference);
    if (reference.type !== InstructionType.LoadQuestionPath) return undefined;
    const questionPath = await this.db.getQuestionPathById(reference.id, QuestionPathType.DovraQuestionPath);
    if (!questionPath) {
      logger.warn(
        LogFeatures.QUESTIONPATH,
        `QuestionPathProviderImpl | getQuestionPathAsync - sub-path ${reference.id} is not stored and is passed over.`,
      );
    }
    return questionPath?.entries;
  }
}
