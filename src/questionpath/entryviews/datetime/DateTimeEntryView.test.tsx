import { cleanup, fireEvent, screen } from '@testing-library/react';
import {
  ActionType,
  BufferReference,
  BufferType,
  DateTimeEntry,
  DateTimeRegexUtility,
  EmptyData,
  Mask,
  StringData,
} from 'questionpath';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { renderInApp } from '@/core/screens/testing/renderInApp';
import type { AppStore } from '@/core/store/storeTypes';
import { resetStore } from '@/core/store/testing/resetStore';
import { TextCache } from '@/core/textcache/TextCache';
import { questionPathCreators } from '@/questionpath/actions/questionPathCreators';
import type { ChangeViewProps } from '@/questionpath/workflowTypes';
import { DateTimeEntryView } from './DateTimeEntryView';

const { DateTime, DateTimeReversed, HoursMinutes, Date: Day } = DateTimeRegexUtility;
let store: AppStore;
const onChange = vi.fn();

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2024-03-15T23:30:00Z') });
  store = resetStore();
  onChange.mockReset();
  TextCache.loadData(
    1,
    [
      { textId: 5, text: 'Until when?' },
      { textId: 6, text: 'TT-MM-JJJJ' },
    ],
    [],
  );
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

const entry = (regex: string | undefined, fields: Partial<DateTimeEntry> = {}, textId = 0) =>
  Object.assign(new DateTimeEntry(1), { textId: 5, mask: new Mask(textId, regex), ...fields });
const show = (question: DateTimeEntry, props: Partial<ChangeViewProps<DateTimeEntry>> = {}) =>
  renderInApp(
    store,
    <DateTimeEntryView question={question} actionType={ActionType.Activity} onChange={onChange} {...props} />,
  );
const field = (position: number) => screen.getByTestId<HTMLInputElement>(`dateTimeTextField${position}`);
const type = (position: number, text: string) =>
  fireEvent.change(field(position), { target: { value: text } });
const texts = () => screen.getAllByTestId<HTMLInputElement>(/^dateTimeTextField/).map(({ value }) => value);

it('answers a date as soon as it is one, and says which format is wanted', () => {
  show(entry(Day));
  expect(onChange.mock.calls).toEqual([[]]);
  type(1, '15');
  expect(texts()).toEqual(['15-']);
  expect(onChange).toHaveBeenLastCalledWith(new StringData('15-', false), 'never');
  expect(screen.getByText('Please use the correct format: DD-MM-YYYY')).toBeTruthy();
  type(1, '31-02-2024');
  expect(onChange).toHaveBeenLastCalledWith(expect.anything(), 'never');
  type(1, '15-03-2024');
  expect(onChange).toHaveBeenLastCalledWith(new StringData('15-03-2024', false), false);
  type(1, '15-03-20245');
  expect(texts()).toEqual(['15-03-2024']);
  type(1, '');
  expect(onChange).toHaveBeenLastCalledWith();
  expect(screen.queryByRole('alert')).toBeNull();
  // From an Arabic keyboard.
  type(1, '\u0661\u0665');
  expect(texts()).toEqual(['15-']);
});

it('answers with date and time, which it also reads again', () => {
  const question = entry(DateTime);
  show(question);
  type(1, '15-03-2024');
  expect(onChange).toHaveBeenLastCalledWith(new StringData('15-03-2024', false), 'never');
  expect(screen.getByRole('alert').textContent).toContain('DD-MM-YYYY HH.mm');
  type(2, '14.30');
  const answer = new StringData('15-03-2024, 14.30', false);
  expect(onChange).toHaveBeenLastCalledWith(answer, false);

  for (const lastAnswer of [answer, new StringData('15-03-2024 14.30')]) {
    cleanup();
    onChange.mockReset();
    show(question, { lastAnswer });
    expect(texts()).toEqual(['15-03-2024', '14.30']);
    expect(onChange.mock.calls).toEqual([[answer, false]]);
  }
});

it('proposes the present time on the clock of the driver, and goes on by itself when it may', () => {
  store = resetStore({ config: { user: { timezone: 'Europe/Helsinki' } } } as never);
  show(entry(DateTimeReversed, { proposeCurrentTime: true, autoSelect: true }));
  expect(texts()).toEqual(['2024-03-16', '01.30']);
  expect(onChange.mock.calls).toEqual([[new StringData('2024-03-16, 01.30', false), true]]);
});

it('can be typed and left empty where nothing is proposed', () => {
  const displayFromStorage = new BufferReference(3, BufferType.String);
  show(entry(HoursMinutes, { autoSelect: true, displayFromStorage }));
  expect(onChange.mock.calls).toEqual([[]]);
  cleanup();
  store.dispatch(questionPathCreators.setBuffer(BufferType.String, 3, '10.15'));
  show(entry(HoursMinutes, { displayFromStorage }));
  expect(texts()).toEqual(['10.15']);
  type(1, '');
  cleanup();
  show(entry(HoursMinutes, { canBeEmpty: true }));
  expect(onChange).toHaveBeenLastCalledWith(new EmptyData(false), false);
  cleanup();
  const question = entry(HoursMinutes, { canBeEmpty: true, proposeCurrentTime: true });
  show(question, { lastAnswer: new EmptyData(false) });
  expect(texts(), 'the proposal for what he has left empty').toEqual(['']);
});

it.each([
  [Day, 'DD/MM/YYYY', '15/03/2024', '15-03-2024'],
  [Day, 'DD.MM.YYYY', '15.03.2024', '15-03-2024'],
  [HoursMinutes, 'HH:mm', '09:30', '09.30'],
  [HoursMinutes, 'When do you arrive?', '0930', '09.30'],
  // Fits a day before the month as well.
  ['\\d{2}-\\d{2}-\\d{4}', 'MM/DD/YYYY', '03/15/2024', '03-15-2024'],
])('asks for %s also where the company explains it as "%s"', (mask, text, keys, answer) => {
  TextCache.appendData({ textId: 7, text }, { textId: 7, text });
  show(entry(mask, { proposeCurrentTime: true }, 7));
  const proposal = texts()[0]!;
  expect(onChange.mock.calls).toEqual([[new StringData(proposal, false), 'proposed']]);
  type(1, '');
  for (const key of keys) type(1, field(1).value + key);
  expect(onChange).toHaveBeenLastCalledWith(new StringData(answer, false), false);
});

it('takes any text when no format is asked for', () => {
  show(entry(undefined));
  type(1, 'tomorrow at noon');
  expect(onChange).toHaveBeenLastCalledWith(new StringData('tomorrow at noon', false), false);
});

it('writes what is picked as it was shown, also where the mask is explained in other words', () => {
  store = resetStore({ config: { user: { timezone: 'Asia/Tokyo' } } } as never);
  show(entry(Day, {}, 6));
  expect(field(1).placeholder).toBe('TT-MM-JJJJ');
  fireEvent.click(screen.getByTestId('launchDateTimePickerButton1'));
  const picker = screen.getByTestId<HTMLInputElement>('dateTimePicker');
  expect(picker.value).toBe('2024-03-16');
  fireEvent.change(picker, { target: { value: '2024-04-01' } });
  expect(texts()).toEqual(['']);
  fireEvent.click(screen.getByTestId('DateTime_okay_btn'));
  expect(texts()).toEqual(['01-04-2024']);
  fireEvent.click(screen.getByTestId('launchDateTimePickerButton1'));
  fireEvent.click(screen.getByTestId('DateTime_cancel_btn'));
  expect(screen.queryByTestId('dateTimePicker')).toBeNull();
});
