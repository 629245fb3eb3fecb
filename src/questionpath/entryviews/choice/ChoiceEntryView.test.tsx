import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import {
  BufferReference,
  BufferType,
  Choice,
  ChoiceDetail,
  SelectedChoice,
  VariableChoice,
  VariableChoiceDetail,
} from 'questionpath';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { renderInApp } from '@/core/screens/testing/renderInApp';
import type { AppStore } from '@/core/store/storeTypes';
import { resetStore } from '@/core/store/testing/resetStore';
import { TextCache } from '@/core/textcache/TextCache';
import { questionPathCreators } from '@/questionpath/actions/questionPathCreators';
import type { ChangeViewProps } from '@/questionpath/workflowTypes';
import { ChoiceEntryView } from './ChoiceEntryView';

let store: AppStore;
const onChange = vi.fn();

beforeEach(() => {
  store = resetStore();
  onChange.mockReset();
  const texts = ['Where?', 'Dock 4', 'Hidden', 'Document desk', 'Yes'];
  TextCache.loadData(
    1,
    texts.map((text, index) => ({ textId: index + 1, text })),
    [],
  );
});
afterEach(cleanup);

/** Options with the texts 2, 3 and 4. The second is not offered. */
function createChoice(): Choice {
  const choice = Object.assign(new Choice(7, false), { textId: 1 });
  for (const index of [0, 1, 2]) {
    const detail = new ChoiceDetail(choice, index, false);
    choice.addChoiceDetail(Object.assign(detail, { textId: index + 2, showOnScreen: index !== 1 }));
  }
  return choice;
}

const show = (question: Choice | VariableChoice, props: Partial<ChangeViewProps<Choice>> = {}) =>
  renderInApp(store, <ChoiceEntryView question={question} onChange={onChange} {...props} />);
const rows = () => screen.queryAllByTestId(/^searchableListItem/).map(({ textContent }) => textContent);
const marks = () =>
  screen.queryAllByTestId(/^searchableListItem/).map((row) => row.getAttribute('aria-current') === 'true');

it('offers what is to be shown, and a tap answers with the place among all options', () => {
  show(createChoice());
  expect(screen.getByText('Where?')).toBeTruthy();
  expect(rows()).toEqual(['Dock 4', 'Document desk']);
  expect(onChange.mock.calls).toEqual([[]]);
  fireEvent.click(screen.getByText('Document desk'));
  expect(onChange).toHaveBeenLastCalledWith(new SelectedChoice(2, false), true);
  expect(marks()).toEqual([false, true]);
});

it('marks the last answer if it is still offered', () => {
  const cases: [last: number, marked: number | undefined][] = [
    [2, 2],
    [0, 0],
    [1, undefined],
  ];
  for (const [last, index] of cases) {
    onChange.mockReset();
    show(createChoice(), { lastAnswer: new SelectedChoice(last, false) });
    expect(onChange.mock.calls).toEqual([index === undefined ? [] : [new SelectedChoice(index, false)]]);
    expect(marks()).toEqual([index === 0, index === 2]);
    cleanup();
  }
});

it('takes options from buffers and leaves out those without a text', () => {
  const choice = new VariableChoice(7, false);
  const buffers = ['  Dock 5 ', '', '', undefined];
  buffers.forEach((value, index) => {
    const detail = Object.assign(new VariableChoiceDetail(choice, index, false), {
      textId: 4,
      displayFromStorageString: new BufferReference(index, BufferType.String),
      showIfBufferEmpty: index === 2,
    });
    choice.addChoiceDetail(detail);
    if (value !== undefined) store.dispatch(questionPathCreators.setBuffer(BufferType.String, index, value));
  });
  choice.addChoiceDetail(Object.assign(new VariableChoiceDetail(choice, 4, false), { textId: 0 }));
  show(choice);
  expect(rows()).toEqual(['Dock 5', 'Document desk', 'Document desk']);
});

it.each([
  [BufferType.String, 'Document desk', 2],
  [BufferType.String, 'document desk', undefined],
  [BufferType.Int, 2, 2],
  [BufferType.Double, 2.7, 2],
  [BufferType.Int, 1, undefined],
])('proposes what a buffer of type %s holds: %s', (type, value, index) => {
  store.dispatch(questionPathCreators.setBuffer(type, 3, value));
  show(Object.assign(createChoice(), { displayFromStorage: new BufferReference(3, type) }));
  expect(onChange.mock.calls).toEqual([index === undefined ? [] : [new SelectedChoice(index, false)]]);
});

it('is narrowed by the search', () => {
  show(createChoice());
  const search = (text: string) =>
    act(() => void store.dispatch(questionPathCreators.updateSearchText(text)));
  search('DOC');
  expect(rows()).toEqual(['Dock 4', 'Document desk']);
  search('desk');
  expect(rows()).toEqual(['Document desk']);
  search('ramp');
  expect(rows()).toEqual([]);
  expect(screen.getByText('No result found')).toBeTruthy();
  expect(screen.queryByText('Where?')).toBeNull();
  search('');
  expect(rows()).toEqual(['Dock 4', 'Document desk']);
  expect(screen.queryByTestId('searchButton')).toBeNull();
});
