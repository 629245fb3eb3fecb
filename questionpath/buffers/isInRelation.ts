import { NumericCompareType } from '../enumerations/instructionSetFormat';

const decimalNumber = /^\s*[+-]?(\d+\.?\d*|\.\d+)\s*$/;

/**
 * Compares as numbers when both sides are numbers, else as texts. The code on a pallet has more digits than a number
 * can hold, and two codes that differ in the last ones would pass for the same.
 */
export function isInRelation(
  left: number | string,
  compareType: NumericCompareType | undefined,
  right: number | string,
): boolean {
  const leftNumber = toNumber(left);
  const rightNumber = toNumber(right);
  if (leftNumber === undefined || rightNumber === undefined) {
    return holds(String(left), compareType, String(right));
  }
  return leftNumber === rightNumber && Math.abs(leftNumber) > Number.MAX_SAFE_INTEGER
    ? holds(digitsOf(left), compareType, digitsOf(right))
    : holds(leftNumber, compareType, rightNumber);
}

const digitsOf = (value: number | string): string => String(value).trim().replace(/^0+/, '');

function holds<T extends number | string>(
  left: T,
  compareType: NumericCompareType | undefined,
  right: T,
): boolean {
  switch (compareType) {
    case NumericCompareType.EqualTo:
      return left === right;
    case NumericCompareType.NotEqualTo:
      return left !== right;
    case NumericCompareType.GreaterThan:
      return left > right;
    case NumericCompareType.GreaterThanOrEqualTo:
      return left >= right;
    case NumericCompareType.LessThan:
      return left < right;
    case NumericCompareType.LessThanOrEqualTo:
      return left <= right;
    default:
      return false;
  }
}

/** The number that a buffer value stands for, or nothing when it is no number. */
export function toNumber(value: number | string | undefined): number | undefined {
  const isNumber = typeof value === 'string' ? decimalNumber.test(value) : Number.isFinite(value);
  return isNumber ? Number(value) : undefined;
}
