/*
 * Taps days and follows them through the header and the saved value, first with range selection
 * and then without it. The clock stands at 20 March 2024, so March is the month on screen.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { CalendarV2 } from './CalendarV2';

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2024, 2, 20, 13, 30) });
});

afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

const tap = (label: string) => fireEvent.click(screen.getByLabelText(label));
/**
 * Gives a header part as its text plus `chosen` or `open`, told apart by the computed text colour.
 */
const header = (id: string) => {
  const text = screen.getByTestId(id);
  const isChosen = getComputedStyle(text).color === 'rgba(0, 124, 181, 1.00)';
  return `${text.textContent} ${isChosen ? 'chosen' : 'open'}`;
};

it('names the chosen days of a range in any time zone', () => {
  const onSave = vi.fn();
  render(
    <CalendarV2 showCalendarHeader allowCalendarRangeSelection timezone="Pacific/Auckland" onSave={onSave} />,
  );
  expect([header('calendarBegin'), header('calendarEnd')]).toEqual(['Start Date open', '- End Date open']);
  // Clear is not offered before a day is chosen.
  expect(screen.queryByText('Clear')).toBeNull();

  tap('7 March 2024');
  tap('14 March 2024');
  expect([header('calendarBegin'), header('calendarEnd')]).toEqual([
    '07 Mar 2024 chosen',
    '- 14 Mar 2024 chosen',
  ]);
  tap('Save');
  expect(onSave).toHaveBeenCalledWith({
    begin: { year: 2024, month: 3, day: 7 },
    end: { year: 2024, month: 3, day: 14 },
  });

  tap('5 March 2024');
  // The range was complete, so this tap began a new one and the end is open again.
  expect(header('calendarEnd')).toBe('- End Date open');
  tap('Clear');
  expect(header('calendarBegin')).toBe('Start Date open');
});

it('chooses one day at a time otherwise, and saves to nobody without harm', () => {
  render(<CalendarV2 showCalendarHeader />);
  expect(header('calendarBegin')).toBe('Selected Date open');
  tap('7 March 2024');
  // Replaces the 7th instead of extending it to a range.
  tap('8 March 2024');
  expect(header('calendarBegin')).toBe('08 Mar 2024 chosen');
  expect(screen.queryByTestId('calendarEnd')).toBeNull();
  // There is no `onSave` here, and the press must pass without an error.
  tap('Save');
});
