/*
 * Describes the expected answer by kind of instruction: a fixed word for pallets, a built sentence
 * for numbers, and the mask's own explanation for the rest. The sentence for numbers has two
 * parts, the shape of the number and its limit, which are translated separately and joined without
 * a space.
 */
import type { Translate } from 'component-kit/i18n/translate';
import { InstructionType } from 'questionpath';
import { serverText } from '../serverText';
import type { TypedEntry } from './TypedEntry';

/** The line that tells what an answer must look like. */
export function getHintText(entry: TypedEntry, translate: Translate): string | undefined {
  const { instructionType, mask } = entry;
  if (instructionType === InstructionType.SetPallet) {
    return translate('questionPath.category.pallets.load', 'Load');
  }
  if (instructionType === InstructionType.Numeric) {
    const { decimals = 0, canBeZero } = entry;
    const format = entry.getHintText?.() ?? '';
    // Zero is written with as many decimals as the entry has: 2 decimals give "0.00".
    const zeroValue = decimals > 0 ? `0.${'0'.repeat(decimals)}` : '0';
    const [wanted, limit] = describeNumber(entry);
    const explanation = translate('questionPath.errors.explanatoryText', wanted, { format, zeroValue });
    const ending = canBeZero
      ? translate('questionPath.errors.valueAllowed', limit)
      : translate('questionPath.errors.valueNotAllowed', limit);
    return `${explanation}${ending}`;
  }
  // A text id above 0 decides alone; the expression and then the mask's text serve only masks
  // without one.
  return mask && (mask.textId > 0 ? serverText(mask.textId) : (mask.regex ?? mask.text));
}

/** What number is wanted, and its limit, as a driver would say it. */
function describeNumber({ numbers = 0, decimals = 0, canBeZero, canBeNegative }: TypedEntry) {
  const digits = numbers > 0 ? ` with up to ${numbers} ${numbers === 1 ? 'digit' : 'digits'}` : '';
  // Pads to the number of decimals: 2 gives "1.50", 1 gives "1.5".
  const example = `1.${'5'.padEnd(decimals, '0')}`;
  // Decimals are mentioned only together with a digit count. With 5 digits and 2 decimals it reads
  // "A number with up to 5 digits and 2 decimals, such as 1.50".
  const wanted =
    decimals > 0 && numbers > 0
      ? `A number${digits} and ${decimals} ${decimals === 1 ? 'decimal' : 'decimals'}, such as ${example}`
      : `A ${numbers > 0 ? 'whole ' : ''}number${digits}`;
  // The endings start with a comma because they continue the sentence above.
  if (canBeNegative) return [wanted, canBeZero ? ', also below 0.' : ', but not 0.'] as const;
  return [wanted, canBeZero ? ', 0 or more.' : ', above 0.'] as const;
}
