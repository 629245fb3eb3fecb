import { isPlainRecord, type PlainRecord } from 'component-kit/utils/isPlainRecord';

/** The names that lead to a field of nested records. */
export type FieldPath = readonly string[];

export function getField(record: unknown, path: FieldPath): unknown {
  return path.reduce<unknown>((fields, name) => (fields as PlainRecord | undefined)?.[name], record);
}

/** A copy of the record in which the field has the value. */
export function setField(record: unknown, [name, ...rest]: FieldPath, value: unknown): PlainRecord {
  const fields = isPlainRecord(record) ? record : {};
  if (name === undefined) return fields;
  return { ...fields, [name]: rest.length > 0 ? setField(fields[name], rest, value) : value };
}
