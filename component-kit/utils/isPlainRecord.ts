export type PlainRecord = Record<string, unknown>;

/** True for records written as literals; lists, dates and instances of classes are values of their own. */
export function isPlainRecord(value: unknown): value is PlainRecord {
  if (typeof value !== 'object' || value === null) return false;
  const prototype: unknown = Object.getPrototypeOf(value);
  return prototype === Object.prototype || prototype === null;
}
