/*
 * Drives the picker through clicks on its rows, days and buttons, and checks both what it reports
 * and what its button shows. `Page` stands in for a caller that stores the reported range and the
 * open state, so a choice travels through `onChange` and comes back as `selectedRange`. The clock
 * is held at 20 March 2024, 13:30 local time, which makes periods that end now exact. The last
 * test replaces the screen height and the measured position to check where the calendar is placed.
 */
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { type ComponentProps, useState } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type DateRange, DateRanges, type DateRangeType } from '../utils/dateRanges';
import { DateRangePicker } from './DateRangePicker';

beforeEach(() => {
  // Only `Date` is faked. Real timers must go on running, because `waitFor` in the last test polls
  // with them.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2024, 2, 20, 13, 30) });
});

afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

const button = () => screen.getByTestId('selectButton');
const tap = (label: string) => fireEvent.click(screen.getByLabelText(label));
const choose = (text: string) => {
  fireEvent.click(button());
  fireEvent.click(screen.getByText(text));
};

/** Like the activity history, keeps the chosen period and whether the list is open. */
function Page({ onChange, ...props }: Partial<ComponentProps<typeof DateRangePicker>>) {
  // The remaining props are spread last, so a `selectedRange` given by a test wins over this
  // state. `onChange` is taken out of them, so that a spy is called in addition to storing the
  // range.
  const [open, setOpen] = useState(false);
  const [range, setRange] = useState<DateRange>();
  return (
    <DateRangePicker
      open={open}
      onOpen={() => setOpen(true)}
      onClose={() => setOpen(false)}
      onChange={(chosen) => {
        setRange(chosen);
        onChange?.(chosen);
      }}
      selectedRange={range}
      {...props}
    />
  );
}

it('offers three fixed periods and, apart from them, a custom one', () => {
  render(<Page />);
  fireEvent.click(button());
  const rows = screen.getAllByTestId('menuItem');
  // The label is one child of a row, so the subtraction leaves 1 just for the row that also holds
  // a divider.
  expect(rows.map((row) => [row.textContent, row.children.length - 1])).toEqual([
    ['Last 24 hours', 0],
    ['Last 7 days', 0],
    ['Last 30 days', 1],
    ['Custom', 0],
  ]);
});

it('reports a fixed period as of now, the first one included', () => {
  const onChange = vi.fn();
  render(<Page onChange={onChange} />);
  choose('Last 24 hours');
  // The faked clock stands still, so this is the same instant that the picker used a moment ago.
  const endTime = new Date();
  const startTime = new Date(endTime.getTime() - 86_400_000);
  // The first kind has the value 0, so a check for truthiness in the picker would lose it.
  expect(onChange).toHaveBeenCalledExactlyOnceWith({ type: DateRanges.last24Hrs, startTime, endTime });
  expect(button().textContent).toBe('Last 24 hours');
  fireEvent.click(button());
  expect(button().textContent).toBe('Select date or period');
});

// The numbers are the first and last day expected in March 2024. Without a tap both are 20, the
// day of the faked clock.
it.each([
  ['a range', ['7 March 2024', '14 March 2024'], 7, 14, 'Mar 7 - Mar 14'],
  ['a single day', ['7 March 2024'], 7, 7, 'Mar 7'],
  ['the same day twice', ['7 March 2024', '7 March 2024'], 7, 7, 'Mar 7'],
  ['nothing, which is today', [], 20, 20, 'Mar 20'],
])('takes from the calendar %s', (_, days, first, last, summary) => {
  const onChange = vi.fn();
  render(<Page onChange={onChange} />);
  choose('Custom');
  // The row only opens the calendar; a range is reported on Save.
  expect(onChange).not.toHaveBeenCalled();
  expect(button().textContent).toBe('Select date or period');
  for (const day of days) tap(day);
  tap('Save');
  expect(onChange).toHaveBeenCalledExactlyOnceWith({
    type: DateRanges.custom,
    startTime: new Date(2024, 2, first),
    endTime: new Date(2024, 2, last),
  });
  expect(button().textContent).toBe(summary);
  expect(screen.queryByTestId('calendarTitle')).toBeNull();
});

it('keeps the former period when the calendar is cancelled or the list opens again', () => {
  render(<Page />);
  choose('Last 7 days');
  choose('Custom');
  tap('Cancel');
  expect(button().textContent).toBe('Last 7 days');
  choose('Custom');
  // Opening the list discards the calendar without saving.
  fireEvent.click(button());
  expect(screen.queryByTestId('calendarTitle')).toBeNull();
});

it('follows the period of its caller, stored dates and unknown kinds included', () => {
  // Times are texts here, as after a trip through JSON, hence the casts. 23:00 UTC on 6 March is
  // already 7 March in a zone at least one hour ahead of UTC, and the expected summary relies on
  // that.
  const stored = (type: number, startTime: string, endTime: string) =>
    ({ type: type as DateRangeType, startTime, endTime }) as unknown as DateRange;
  const { rerender } = render(
    <Page selectedRange={stored(3, '2024-03-06T23:00:00Z', '2024-03-13T23:00:00Z')} />,
  );
  expect(button().textContent).toBe('Mar 7 - Mar 14');
  // Kind 9 does not exist, so the range shown before must stay.
  rerender(<Page selectedRange={stored(9, '2024-03-01', '2024-03-02')} />);
  expect(button().textContent).toBe('Mar 7 - Mar 14');
  rerender(<Page selectedRange={stored(0, '2024-03-01', '2024-03-02')} />);
  expect(button().textContent).toBe('Last 24 hours');
});

// With a screen of 768, a picker at 100 leaves 768 - 100 - 44 = 624. At 600 only 124 would remain,
// so the box moves up by 176 to reach 300, and its top becomes 44 - 176 = -132.
it.each([
  [100, 44, 624],
  [600, -132, 300],
])(
  'keeps its calendar above the lower edge of the screen when it lies %i below the upper one',
  async (y, top, height) => {
    vi.spyOn(document.documentElement, 'clientHeight', 'get').mockReturnValue(768);
    // The height must be replaced before this event announces it.
    window.dispatchEvent(new Event('resize'));
    vi.spyOn(HTMLElement.prototype, 'getBoundingClientRect').mockReturnValue(new DOMRect(0, y, 300, 44));
    render(<Page />);
    choose('Custom');
    const calendar = screen.getByTestId('calendarTitle').parentElement?.parentElement;
    // The position arrives through a callback, so the final style may come after the first render.
    await waitFor(() => {
      expect(calendar?.style).toMatchObject({ top: `${top}px`, maxHeight: `${height}px` });
    });
    expect(y + top + height).toBe(768);
  },
);
