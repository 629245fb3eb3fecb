import { cleanup, fireEvent, screen } from '@testing-library/react';
import {
  ActionType,
  AlphaNumericEntry,
  DateTimeEntry,
  DateTimeRegexUtility,
  EmptyData,
  type Entry,
  type EntryData,
  Mask,
  QuestionPathFeedback,
  SignatureData,
  StringData,
} from 'questionpath';
import { afterEach, expect, it, vi } from 'vitest';
import { renderInApp } from '@/core/screens/testing/renderInApp';
import { resetStore } from '@/core/store/testing/resetStore';
import { questionPathCreators } from '../actions/questionPathCreators';
import { isSameAnswer } from '../answers/isSameAnswer';
import { EntryRenderer } from './EntryRenderer';

afterEach(cleanup);

const onAnswer = vi.fn();
const question = Object.assign(new AlphaNumericEntry(7), { textId: 0, canBeEmpty: true });
const recorded = (entry: Entry, answer: EntryData) =>
  new QuestionPathFeedback(undefined!, 1, 0, entry, answer, undefined);
const begun = new StringData('begun', false);
const emptied = new StringData('', false);

it.each([
  ['the recorded answer', recorded(question, new StringData('recorded', false)), begun, 'recorded'],
  ['an answer that he has emptied', recorded(question, emptied), begun, ''],
  [
    'what he has begun, when he edits another one',
    recorded(new AlphaNumericEntry(8), emptied),
    begun,
    'begun',
  ],
  ['what he has begun', undefined, begun, 'begun'],
  ['nothing, when he has left nothing', undefined, new EmptyData(false), ''],
])('a question starts with %s, which stands until he changes it', (_, currentFeedback, lastAnswer, text) => {
  renderInApp(resetStore(), <EntryRenderer {...{ question, currentFeedback, lastAnswer, onAnswer }} />);
  const field = screen.getByTestId('alphaNumericEntryField');
  expect(field).toHaveProperty('value', text);
  const first = currentFeedback?.entry === question ? currentFeedback.entryData : lastAnswer;
  expect(onAnswer.mock.lastCall?.[0]).toBe(first);
  fireEvent.change(field, { target: { value: 'new' } });
  expect(onAnswer.mock.lastCall?.[0]).toEqual(new StringData('new', false));
  fireEvent.change(field, { target: { value: text } });
  expect(onAnswer.mock.lastCall?.[0]).toBe(first);
});

it('lets the driver correct an answer that would go on by itself', () => {
  const store = resetStore();
  store.dispatch(questionPathCreators.setUserEditingQuestion(ActionType.Activity, true));
  const mask = new Mask(0, DateTimeRegexUtility.HoursMinutes);
  const time = Object.assign(new DateTimeEntry(1), { textId: 0, mask, autoSelect: true });
  const currentFeedback = recorded(time, new StringData('09.30', false));
  renderInApp(
    store,
    <EntryRenderer {...{ question: time, currentFeedback, onAnswer }} actionType={ActionType.Activity} />,
  );
  expect(onAnswer).toHaveBeenLastCalledWith(currentFeedback.entryData, false);
  fireEvent.change(screen.getByTestId('dateTimeTextField1'), { target: { value: '09.40' } });
  expect(onAnswer).toHaveBeenLastCalledWith(new StringData('09.40', false), true);
});

const signature = (image: string) => new SignatureData('Ms Jansen', 3, true, image, '', false, '');
it.each([
  [true, new EmptyData(false), emptied],
  [true, signature('a'), signature('a')],
  [false, signature('a'), signature('b')],
  [false, emptied, begun],
])('it is %s that %j and %j are the same answer', (isSame, answer, other) => {
  expect(isSameAnswer(answer, other)).toBe(isSame);
  expect(isSameAnswer(other, answer)).toBe(isSame);
});
