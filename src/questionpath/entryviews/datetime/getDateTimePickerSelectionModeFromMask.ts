import { dateTimePickerSelectionModes as modes } from './dateTimePickerSelectionModes';

/** What there is to pick for an answer in the format. */
export function getDateTimePickerSelectionModeFromMask(format: string): modes {
  if (!/HH|mm/.test(format)) return modes.date;
  return /MM|DD|yyyy/.test(format) ? modes.dateAndTime : modes.time;
}
