/** The event that a pressed menu row reports. */
export interface OptionPressEvent<Value = unknown> {
  target: { value: Value };
}
