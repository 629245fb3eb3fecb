import { DateRangePicker } from 'component-kit/calendar/DateRangePicker';
import type { DateRange } from 'component-kit/utils/dateRanges';
import { StyleSheet } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { ActivityHelper } from '@/activities/state/ActivityHelper';
import { activityActions } from '@/activities/state/activityActions';
import { usePageFocus } from '@/core/pages/usePageFocus';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { closeDatePicker } from '../map/activityMapHelper';

/** The choice of the days for the list and the map. Whether it is open is in the state, so that both can close it. */
export function ActivityDateRangePicker() {
  const dispatch = useDispatch<AppDispatch>();
  const range = useSelector(({ activityReducer }: RootState) => activityReducer.selectedActivityDateRange);
  const isOpen = useSelector(({ activityReducer }: RootState) => activityReducer.isDatePickerVisible);
  const isUserDraggingMap = useSelector(({ config }: RootState) => config.map.isUserDraggingMap);
  // Only on the page on view: the list stays open behind the map page, and has its own picker.
  const isFocused = usePageFocus();
  return (
    <DateRangePicker
      open={isOpen && isFocused}
      selectedRange={range as DateRange}
      startDate={range.startTime}
      endDate={range.endTime}
      containerStyle={styles.picker}
      onOpen={() => !isOpen && dispatch(activityActions.setDatePickerVisible(true))}
      onClose={() => isFocused && dispatch(closeDatePicker())}
      onChange={(chosen) => ActivityHelper.handleDateRangeChange(chosen, isUserDraggingMap, dispatch)}
    />
  );
}

const styles = StyleSheet.create({ picker: { marginHorizontal: 16, marginVertical: 8 } });
