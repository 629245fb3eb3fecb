import { Calendar } from 'component-kit/calendar/Calendar';
import { type CalendarDay, toLocalDate } from 'component-kit/calendar/CalendarDay';
import { Dialog } from 'component-kit/dialogs/Dialog';
import type { CalendarSelection } from 'component-kit/types/CalendarProps';
import { useDispatch, useSelector } from 'react-redux';
import { activityActionsV2 } from '@/activities/state/activityActionsV2';
import { useIsTablet } from '@/core/store/selectors';
import type { RootState } from '@/core/store/storeTypes';

interface ActivityRangeCalendarProps {
  /** Called after the chosen days are stored. */
  onSaveClicked: () => void;
  onCancelClicked: () => void;
}

/** The calendar on which the driver chooses the days of a custom period. */
export function ActivityRangeCalendar({ onSaveClicked, onCancelClicked }: ActivityRangeCalendarProps) {
  const dispatch = useDispatch();
  const range = useSelector(({ activities }: RootState) => activities.filterCustomRange);
  const isTablet = useIsTablet();

  const save = ({ begin, end }: CalendarSelection) => {
    const startTime = startOf(begin);
    const endTime = end ? startOf(end) : new Date(startTime);
    endTime.setHours(23, 59, 59, 999);
    dispatch(activityActionsV2.setActivityFilterCustomRange({ startTime, endTime }));
    onSaveClicked();
  };
  return (
    <Dialog onRequestClose={onCancelClicked} containerStyle={{ width: isTablet ? 524 : '100%' }}>
      <Calendar
        testID="activityRangeCalendar"
        disableFutureDates
        maxPeriodInDays={7}
        showMaxPeriodMessage
        showResetRangeButton
        selectedDate={range ? new Date(range.startTime) : undefined}
        selectedEndDate={range ? new Date(range.endTime) : undefined}
        onSave={save}
        onCancel={onCancelClicked}
      />
    </Dialog>
  );
}

/** The beginning of the day, or of today. */
function startOf(day: CalendarDay | undefined): Date {
  const date = day ? toLocalDate(day) : new Date();
  date.setHours(0, 0, 0, 0);
  return date;
}
