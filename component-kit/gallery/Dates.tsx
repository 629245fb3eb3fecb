/*
 * Renders the date components in fixed states, with only the range picker holding live state: its
 * chosen range and its open flag live here and go back to it as props.
 */
import { useState } from 'react';
import { Calendar } from '../calendar/Calendar';
import { CalendarV2 } from '../calendar/CalendarV2';
import { DateRangePicker } from '../calendar/DateRangePicker';
import { type DateRange, DateRanges, getDateRange } from '../utils/dateRanges';
import { Sample } from './Sample';

/**
 * Months count from zero, so 2 is March and `day(10)` is local midnight on 10 March 2026.
 */
const day = (date: number) => new Date(2026, 2, date);

export function Dates() {
  const [open, setOpen] = useState(false);
  // Passing a function makes React compute the starting range once, on mount, and not on each
  // render.
  const [range, setRange] = useState<DateRange>(() => getDateRange(DateRanges.last7days));
  return (
    <>
      <Sample name="DateRangePicker" raised>
        <DateRangePicker
          open={open}
          onOpen={() => setOpen(true)}
          onClose={() => setOpen(false)}
          onChange={setRange}
          selectedRange={range}
        />
      </Sample>
      <Sample name="Calendar">
        <Calendar
          selectedDate={day(10)}
          selectedEndDate={day(14)}
          maxPeriodInDays={7}
          showMaxPeriodMessage
          showResetRangeButton
        />
        <Calendar disableFutureDates selectedDate={new Date()} />
      </Sample>
      <Sample name="CalendarV2">
        <CalendarV2 showCalendarHeader allowCalendarRangeSelection />
      </Sample>
    </>
  );
}
