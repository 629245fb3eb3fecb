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
    const zeroValue = decimals > 0 ? `0.${'0'.repeat(decimals)}` : '0';
    const values = { format, zeroValue };
    const explanation = translate(
      'questionPath.errors.explanatoryText',
      'Please enter a {{format}} value. A {{zeroValue}} value is',
      values,
    );
    const ending = canBeZero
      ? translate('questionPath.errors.valueAllowed', ' allowed')
      : translate('questionPath.errors.valueNotAllowed', ' not allowed');
    return `${explanation}${ending}`;
  }
  return mask && (mask.textId > 0 ? serverText(mask.textId) : (mask.regex ?? mask.text));
}
