import { NumericCompareType } from '../enumerations/instructionSetFormat';
import { toNumber } from './toNumber';

/** Compares as numbers when both sides are numbers, else as texts. */
export function isInRelation(
  left: number | string,
  compareType: NumericCompareType | undefined,
  right: number | string,
): boolean {
  const leftNumber = toNumber(left);
  const rightNumber = toNumber(right);
  return leftNumber !== undefined && rightNumber !== undefined
    ? holds(leftNumber, compareType, rightNumber)
    : holds(String(left), compareType, String(right));
}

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
