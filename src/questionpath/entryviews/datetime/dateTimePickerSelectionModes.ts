/**
 * Tells a picker whether to offer a day, a time of day, or both.
 */
export enum dateTimePickerSelectionModes {
  date = 'DATE',
  time = 'TIME',
  dateAndTime = 'DATE_TIME',
}
