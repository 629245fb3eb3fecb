import {
  ChoiceBase,
  type Entry,
  type InstructionReference,
  InstructionType,
  type QuestionPathImpl,
  type QuestionPathProvider,
  QuestionPathType,
} from 'questionpath';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { InstructionSetStore } from '@/instructionset/InstructionSetStore';

const isSubPath = ({ type }: InstructionReference) => type === InstructionType.LoadQuestionPath;

/** The sub-paths that entries lead to. */
export class QuestionPathProviderImpl implements QuestionPathProvider {
  constructor(private readonly db: InstructionSetStore) {}

  async getQuestionPathAsync(reference: InstructionReference): Promise<(Entry | undefined)[] | undefined> {
    logger.debug(LogFeatures.QUESTIONPATH, 'QuestionPathProviderImpl | getQuestionPathAsync: ', reference);
    if (!isSubPath(reference)) return undefined;
    const questionPath = await this.db.getQuestionPathById(reference.id, QuestionPathType.DovraQuestionPath);
    if (!questionPath) {
      logger.warn(
        LogFeatures.QUESTIONPATH,
        `QuestionPathProviderImpl | getQuestionPathAsync - sub-path ${reference.id} is not stored and is passed over.`,
      );
    }
    return questionPath?.entries;
  }

  /** Reads all sub-paths of the forms of a landing page at once: the driver waits for all of them. */
  async readAheadFor({ entries }: QuestionPathImpl): Promise<QuestionPathProvider> {
    const ids = entries
      .flatMap((entry) => (entry instanceof ChoiceBase ? [entry, ...entry.choiceDetails.values()] : [entry]))
      .flatMap((source) => (source && 'instructionReference' in source && source.instructionReference) || [])
      .filter(isSubPath)
      .map(({ id }) => id);
    const paths = await this.db.getQuestionPathsById([...new Set(ids)], QuestionPathType.DovraQuestionPath);
    return {
      getQuestionPathAsync: async (reference) =>
        paths.find(({ id }) => isSubPath(reference) && id === reference.id)?.entries ??
        this.getQuestionPathAsync(reference),
    };
  }
}
