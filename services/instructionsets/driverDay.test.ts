/*
 * Checks the stored sample instruction set in two ways: with SQL counts on its tables, and by
 * walking the path of each action from start to end. In the walk a callback answers the entries
 * that need no driver, `answerOf` answers the questions, and sub-paths are fetched from the store
 * when the traverser asks for them. The tests only read, so they share one store that is opened
 * before them and whose database is deleted after them.
 */
import {
  ChoiceBase,
  EmptyData,
  type Entry,
  InputEntry,
  InstructionType,
  JumpData,
  QuestionPathTraverser,
  QuestionPathType,
  SelectedChoice,
  StringData,
} from 'questionpath';
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { QuestionPathDAL } from '@/instructionset/store/QuestionPathDAL';
import { openSampleStore } from '@/instructionset/store/testing/sampleStore';
import { deleteDatabase } from '@/platform/storage/database';

const { Unknown, LoadQuestionPath, LoadActivity, LoadRegistration } = InstructionType;
const { CompareAndJump, DecrementAndJump } = InstructionType;
const { DovraQuestionPath, PlyxQuestionPath, PlyxLandingPage } = QuestionPathType;

let store: QuestionPathDAL;
beforeAll(async () => {
  store = await openSampleStore();
});
afterAll(() => deleteDatabase('questionPath.db'));

/**
 * Gives the first selected column of each row, so a query should select one value. No rows give an
 * empty array.
 */
async function column(sql: string): Promise<unknown[]> {
  const { rows } = await store.db.executeQuery(sql);
  return Array.from({ length: rows.length }, (_, index) => Object.values(rows.item(index))[0]);
}

it('has every kind of entry, in four languages', async () => {
  // A numeric enum also holds the reverse mapping from number to name, so its values include the
  // names. The filter keeps the numbers.
  const kinds = Object.values(InstructionType).filter((kind) => typeof kind === 'number');
  const noEntries: number[] = [Unknown, LoadQuestionPath, LoadActivity, LoadRegistration];
  // The comparison is sensitive to order: the kinds come in the order in which the enum declares
  // them, the rows in ascending order.
  expect(await column('SELECT DISTINCT InstructionType FROM IS_Entry ORDER BY InstructionType')).toEqual(
    kinds.filter((kind) => !noEntries.includes(kind)),
  );
  // One count for each language. If a single text lacked a translation, the counts would differ
  // and the set would hold more than one number.
  const counts = await column('SELECT COUNT(*) FROM IS_Text GROUP BY LanguageId');
  expect(counts).toHaveLength(4);
  expect(new Set(counts).size).toBe(1);
});

it('has a landing page that begins with its lowest entry', async () => {
  const pages = await column(
    `SELECT DISTINCT QuestionPathId FROM IS_QuestionPath WHERE QuestionPathType = ${PlyxLandingPage}`,
  );
  expect(pages).toHaveLength(3);
  for (const page of await store.getQuestionPathsById(pages as number[], PlyxLandingPage)) {
    const ids = page.entries.map((entry) => entry!.id);
    expect(ids).toHaveLength(8);
    expect(ids[0]).toBe(Math.min(...ids));
    expect(page.entries[0]?.instructionType).toBe(InstructionType.STC);
  }
});

/** Picks the next option each time, so that a loop ends at some point. */
function answerOf(entry: Entry, timesAsked: number): SelectedChoice | StringData {
  // The text '12' can serve as a number as well as a word, so one answer does for numeric and text
  // questions.
  if (!(entry instanceof ChoiceBase)) return new StringData('12', false);
  // With three options the indexes run 0, 1, 2 and then stay at 2, so the last option must be one
  // that leaves a loop.
  return new SelectedChoice(Math.min(timesAsked, entry.choiceDetails.size - 1), false);
}

it('can be walked to the end of every path', async () => {
  // Counts by question id across all actions, because the map is made outside the loop.
  const asked = new Map<number, number>();
  for (const action of await store.getAllActions()) {
    const path = await store.getQuestionPathById(action.questionPathId, PlyxQuestionPath);
    if (!path) continue;
    const traverser = new QuestionPathTraverser(
      path,
      undefined,
      {
        async getAutomaticAnswerAsync(entry) {
          // No automatic answer for an input entry: the traverser then stops at it, and the loop
          // below answers it.
          if (!entry || entry instanceof InputEntry) return undefined;
          const isJump = [CompareAndJump, DecrementAndJump].includes(entry.instructionType);
          return isJump ? new JumpData(true) : new EmptyData(true);
        },
      },
      undefined,
      {
        async getQuestionPathAsync(reference) {
          const subPath = await store.getQuestionPathById(reference.id, DovraQuestionPath);
          expect(subPath, `path ${reference.id} of ${action.englishName}`).toBeDefined();
          return subPath?.entries;
        },
      },
    );
    await traverser.startAsync(0);
    for (let question = traverser.getCurrentQuestion(); question; question = traverser.getCurrentQuestion()) {
      const times = asked.get(question.id) ?? 0;
      // Turns an endless loop into a failure that names the action. Counts 0 to 19 pass, so the
      // twenty-first time a question comes up fails.
      expect(times, `${action.englishName} asks ${question.id} for ever`).toBeLessThan(20);
      asked.set(question.id, times + 1);
      await traverser.answerCurrentQuestionAsync(answerOf(question, times), 0);
    }
  }
  // Actions without a path are skipped, so without this check the test could pass without asking
  // anything.
  expect(asked.size).toBeGreaterThan(20);
});
