import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';

/** Checks numbers whose last two digits are the remainder of the digits before them, divided by 97. */
export class Modulo97Helper {
  static readonly MINIMUM_INPUT_LENGTH = 3;
  static readonly CHECKSUM_LENGTH = 2;
  static readonly MODULUS = 97;

  static isValid(text: string): boolean {
    const [, sign, digits] = /^\s*([+-]?)0*(\d+)/.exec(text) ?? [];
    if (digits === undefined) {
      logger.info(
        LogFeatures.QUESTIONPATH,
        'Modulo97Helper | isValid() Could not convert input to number for mod 97 check.',
      );
      return false;
    }
    const number = sign === '-' ? `-${digits}` : digits;
    if (number.length < Modulo97Helper.MINIMUM_INPUT_LENGTH) return false;
    const body = number.slice(0, -Modulo97Helper.CHECKSUM_LENGTH);
    const checksum = Number(number.slice(-Modulo97Helper.CHECKSUM_LENGTH));
    // Digit by digit, because a long number would lose its last digits.
    const rest = [...body].reduce((sum, digit) => (sum * 10 + Number(digit)) % Modulo97Helper.MODULUS, 0);
    return rest === checksum;
  }
}
