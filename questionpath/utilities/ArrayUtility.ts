/**
 * Compares two lists place by place with strict equality. Two missing lists are equal, a missing
 * and an empty one are not, and NaN never equals itself.
 */
type List<T> = readonly T[] | undefined;

function hasEqualElements<T>(first: List<T>, second: List<T>): boolean {
  if (!first || !second) return !first && !second;
  return first.length === second.length && first.every((element, index) => element === second[index]);
}

export class ArrayUtility {
  static isArraysEqual(first: List<number | string>, second: List<number | string>): boolean {
    return hasEqualElements(first, second);
  }

  static stringArraysEqual(first: List<string>, second: List<string>): boolean {
    return hasEqualElements(first, second);
  }
}
