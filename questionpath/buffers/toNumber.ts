const decimalNumber = /^\s*[+-]?(\d+\.?\d*|\.\d+)\s*$/;

/** The number that a buffer value stands for, or nothing when it is no number. */
export function toNumber(value: number | string | undefined): number | undefined {
  const isNumber = typeof value === 'string' ? decimalNumber.test(value) : Number.isFinite(value);
  return isNumber ? Number(value) : undefined;
}
