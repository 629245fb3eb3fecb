import {
  AlphaNumericEntry,
  EmptyData,
  QuestionPathImpl,
  QuestionPathTraverser,
  QuestionPathType,
  SetStringEntry,
  StringData,
} from 'questionpath';

const answersBefore = 1000;
const answersMeasured = 500;

/**
 * The driver's wait for the next question of a long path, in the engine alone: the median in milliseconds. Every second
 * entry is answered without the driver, so each step records two answers.
 */
export async function benchEngine(): Promise<{ name: string; ratio: number; limit: number }[]> {
  const entries = Array.from({ length: answersBefore + 2 * answersMeasured }, (_, index) =>
    index % 2 === 0 ? new AlphaNumericEntry(index) : new SetStringEntry(index),
  );
  const traverser = new QuestionPathTraverser(
    new QuestionPathImpl(1, QuestionPathType.PlyxQuestionPath, entries),
    undefined,
    {
      getAutomaticAnswerAsync: async (entry) =>
        entry instanceof SetStringEntry ? new EmptyData(true) : undefined,
    },
  );
  const answerAsync = () => traverser.answerCurrentQuestionAsync(new StringData('answer', false), Date.now());

  await traverser.startAsync(Date.now());
  while ((traverser.getFeedbackArray()?.length ?? 0) < answersBefore) await answerAsync();

  const times: number[] = [];
  while (traverser.getCurrentQuestion()) {
    const start = performance.now();
    await answerAsync();
    times.push(performance.now() - start);
  }
  if (times.length !== answersMeasured) throw new Error(`${times.length} answers were measured`);

  times.sort((first, second) => first - second);
  const median = times[Math.floor(times.length / 2)] ?? Number.POSITIVE_INFINITY;
  return [{ name: 'One answer to the next question, in ms, after 1,000 answers', ratio: median, limit: 1 }];
}
