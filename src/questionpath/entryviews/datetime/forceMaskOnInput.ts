import { dateTimeSeparators } from './dateTimeSeparators';
import { getMaskFormat } from './getMaskFormat';
import { isKnownFormat } from './isKnownFormat';

const separators: readonly (string | undefined)[] = Object.values(dateTimeSeparators);

/** Puts the separators in while the driver types, and takes them out with the digit before them. */
export function forceMaskOnInput(format: string, change: { currentValue: string; newValue: string }): void {
  const { currentValue, newValue } = change;
  const last = currentValue.at(-1);
  if (newValue.length < currentValue.length) {
    if (separators.includes(last)) change.newValue = newValue.slice(0, -1);
  } else if (separators.includes(last) && newValue === `${currentValue}${last}`) {
    // Typed by a driver who does not know that it comes by itself.
    change.newValue = currentValue;
  } else if (isKnownFormat(format)) {
    const [firstField = ''] = getMaskFormat(format).split(dateTimeSeparators.dateTimeSeparator);
    const next = firstField[newValue.length];
    if (separators.includes(next)) change.newValue = `${newValue}${next}`;
  }
}
