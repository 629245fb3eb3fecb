import type { EntryData } from 'questionpath';

/** Whether two answers are of one kind and hold the same values. */
export function feedbackUpdationHelper(a: EntryData | undefined, b: EntryData | undefined): boolean {
  if (!a || !b || a.constructor !== b.constructor) return false;
  const keys = Object.keys(a) as (keyof EntryData)[];
  return keys.length === Object.keys(b).length && keys.every((key) => a[key] === b[key]);
}
