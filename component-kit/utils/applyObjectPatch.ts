import { isPlainRecord, type PlainRecord } from './isPlainRecord';

/** A record in which every member is optional, at every depth. */
export type ObjectPatch<T> = {
  [K in keyof T]?: T[K] extends (...args: never[]) => unknown
    ? T[K]
    : T[K] extends readonly unknown[]
      ? T[K]
      : T[K] extends object
        ? ObjectPatch<T[K]>
        : T[K];
};

/**
 * Merges `patch` deeply into a copy of `target`, which shares no plain record with either. Lists, functions and
 * instances of classes are replaced as a whole, and not copied.
 */
export function applyObjectPatch<T extends object, P extends object = ObjectPatch<T>>(
  target: T,
  patch: P,
): T & P {
  return patchRecord(target as PlainRecord, patch as PlainRecord) as T & P;
}

function patchRecord(target: PlainRecord, patch: PlainRecord): PlainRecord {
  const result: PlainRecord = {};
  for (const [key, value] of Object.entries(target)) define(result, key, copy(value));
  for (const [key, value] of Object.entries(patch)) {
    const current = Object.hasOwn(target, key) ? target[key] : undefined;
    const patched =
      isPlainRecord(current) && isPlainRecord(value) ? patchRecord(current, value) : copy(value);
    define(result, key, patched);
  }
  return result;
}

function copy(value: unknown): unknown {
  return isPlainRecord(value) ? patchRecord(value, {}) : value;
}

// A configuration comes from outside. A member named "__proto__" must not change the prototype.
function define(record: PlainRecord, key: string, value: unknown): void {
  if (key === '__proto__') {
    Object.defineProperty(record, key, { value, enumerable: true, configurable: true, writable: true });
  } else {
    record[key] = value;
  }
}
