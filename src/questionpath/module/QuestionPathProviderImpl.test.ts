import { AlphaNumericEntry, InstructionReference, InstructionType, QuestionPathType } from 'questionpath';
import { expect, it, vi } from 'vitest';
import { logger } from '@/core/logging/logger';
import type { InstructionSetStore } from '@/instructionset/InstructionSetStore';
import { QuestionPathProviderImpl } from './QuestionPathProviderImpl';

const { LoadQuestionPath, LoadActivity } = InstructionType;

it('finds the sub-paths that are stored, and the log names one that is missing', async () => {
  const entries = [new AlphaNumericEntry(1)];
  const db = {
    getQuestionPathById: async (id: number, type: QuestionPathType) =>
      id === 7 && type === QuestionPathType.DovraQuestionPath ? { entries } : undefined,
  } as unknown as InstructionSetStore;
  const warn = vi.spyOn(logger, 'warn');
  const find = (type: InstructionType, id: number) =>
    new QuestionPathProviderImpl(db).getQuestionPathAsync(new InstructionReference(type, id, 0));

  expect(await find(LoadQuestionPath, 7)).toBe(entries);
  expect(await find(LoadActivity, 7)).toBeUndefined();
  expect(warn).not.toHaveBeenCalled();
  expect(await find(LoadQuestionPath, 404)).toBeUndefined();
  expect(warn.mock.calls.join()).toContain('sub-path 404 is not stored');
});
