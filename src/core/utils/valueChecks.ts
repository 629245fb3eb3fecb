/** These checks differ on purpose in how they treat null and absent values. */

export function isNull(value: unknown): value is null | undefined {
  return value === null || value === undefined;
}

/** A second name of `isNull`. */
export const isNullOrUndefined: typeof isNull = isNull;

/** Nothing at all, or an empty text or list. */
export function isEmpty(value: unknown): boolean {
  return isNull(value) || (value as { length?: unknown }).length === 0;
}

/** An absent value is not empty here. */
export function isNullOrEmpty(value: unknown): value is null | '' {
  return value === null || value === '';
}

/** Null is not empty here. */
export function isEmptyOrUndefined(value: unknown): value is undefined | '' {
  return value === undefined || value === '';
}

/** Any object, a list included. */
export function isJson(value: unknown): value is object {
  return typeof value === 'object' && value !== null;
}

/** The value, unless it is 0, false or an empty text. */
export function isValidValue<T>(value: T): T | undefined {
  return value || undefined;
}

/** SQL's null becomes an absent value. */
export function normalizeValue<T>(value: T | null): T | undefined {
  return value ?? undefined;
}

/** Texts are compared without regard to capitals, but accents count. */
export function equalsIgnoreCase(a: unknown, b: unknown): boolean {
  if (typeof a !== 'string' || typeof b !== 'string') return a === b;
  return a.toLowerCase().localeCompare(b.toLowerCase(), undefined, { sensitivity: 'accent' }) === 0;
}
