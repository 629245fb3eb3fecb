export type PlainRecord = Record<string, unknown>;

/** True for records that were created as literals. False for lists, dates and instances of classes. */
export function isPlainRecord(value: unknown): value is PlainRecord {
  if (typeof value !== 'object' || value === null) return false;
  const prototype: unknown = Object.getPrototypeOf(value);
  return prototype === Object.prototype || prototype === null;
}
