/**
 * Tells the removal of a buffer value from an update, by value type.
 */
export enum BufferNotificationType {
  BufferValueRemoved = 0,
  DoubleBufferUpdated = 1,
  IntBufferUpdated = 2,
  StringBufferUpdated = 3,
}
