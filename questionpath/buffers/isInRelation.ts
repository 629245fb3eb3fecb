/*
 * Decides whether two buffer values stand in a given relation. It first picks the form in which to
 * compare them, and `holds` then applies the operator to two values of the same form.
 */
import { NumericCompareType } from '../enumerations/instructionSetFormat';
import { digitsOf, type ExactNumber, toNumber } from './exactNumber';

/** Compares as numbers when both sides are numbers, else as texts. Long codes may differ in their last digits alone. */
export function isInRelation(
  left: ExactNumber,
  compareType: NumericCompareType | undefined,
  right: ExactNumber,
): boolean {
  const leftNumber = toNumber(left);
  const rightNumber = toNumber(right);
  // One side that is no number is enough to compare both as texts, so 0 and the empty text are not
  // equal.
  if (leftNumber === undefined || rightNumber === undefined) {
    return holds(String(left), compareType, String(right));
  }
  // Above 9007199254740991 different codes can round to the same number: 340123450000000018 and
  // 340123450000000025 both become 340123450000000000.
  return leftNumber === rightNumber && Math.abs(leftNumber) > Number.MAX_SAFE_INTEGER
    ? holds(digitsOf(left), compareType, digitsOf(right))
    : holds(leftNumber, compareType, rightNumber);
}

function holds<T extends ExactNumber>(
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
    // An undefined compare type ends here, so it gives false even for equal values.
    default:
      return false;
  }
}
