/** What a menu row reports when it is pressed. */
export interface OptionPressEvent<Value = unknown> {
  target: { value: Value };
}
