import {
  type Action,
  ActionType,
  type PalletData,
  type ProblemData,
  type QuestionPathFeedback,
  type QuestionPathFormFeedback,
  type SetPictureData,
} from 'questionpath';
import { expect } from 'vitest';
import { EntryFeedbackDataProvider } from '@/questionpath/reports/EntryFeedbackDataProvider';
import { getWorkflowValue } from '@/questionpath/reports/QuestionPathFeedbackObserverImplV2';
import { readAnswers, readFormAnswers } from '~/services/readAnswers';
import type { ArrivedRequest } from '~/services/TestSwitches';

/** What the app held of a path before it closed it. */
export interface LastState {
  feedbacks: readonly QuestionPathFeedback[];
  forms: readonly QuestionPathFormFeedback[];
}

/** Every answer of the path, with its forms and pictures, has to be there as the overview showed it last. */
export function compareWithOffice(
  arrived: readonly ArrivedRequest[],
  { id, actionType }: Action,
  generation: 'v1' | 'v2',
  { feedbacks, forms }: LastState,
): void {
  const answers = feedbacks.map(({ feedbackId, entryData, planningContext }) => {
    const held =
      generation === 'v1'
        ? {
            value: new EntryFeedbackDataProvider().getData(entryData),
            planningId: planningContext?.planningId,
          }
        : { value: getWorkflowValue(entryData) };
    return [feedbackId, held];
  });
  expect([...readAnswers(arrived, id)], 'the answers at the office').toEqual(answers);
  // Only activities have forms, which they keep while a registration runs.
  if (generation === 'v2' || actionType === ActionType.Registration) return;

  const formAnswers = forms.flatMap(
    ({ feedbackId, entryData: value = '', planningContext: { planningId }, isDeleted }) =>
      isDeleted ? [] : [[feedbackId, { value, planningId }] as const],
  );
  expect(readFormAnswers(arrived, id), 'the forms at the office').toEqual(new Map(formAnswers));
  const texts = formAnswers.map(([, { value }]) => value);
  for (const { entryData } of feedbacks) {
    const { amountLoaded, problemItems = [] } = entryData as Partial<PalletData & ProblemData>;
    if (amountLoaded) expect(texts, 'the pallets of the overview').toContain(String(amountLoaded));
    expect(texts, 'the problems of the overview').toEqual(expect.arrayContaining(problemItems));
  }
  const pictures = feedbacks.flatMap(({ entryData }) => (entryData as SetPictureData).pictureIds ?? []);
  const sent = arrived.flatMap(({ body }) => (body as { images?: unknown[] } | undefined)?.images ?? []);
  expect(sent.length, 'pictures at the office').toBeGreaterThanOrEqual(pictures.length);
}
