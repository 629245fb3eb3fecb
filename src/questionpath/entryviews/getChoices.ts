/*
 * Lists the options to show, leaving out those that are hidden or have no text.
 */
import type { ChoiceBase } from 'questionpath';
import type { BufferMaps } from '../overview/getBufferValue';
import type { ChoiceItem } from './ChoiceItem';
import { getItemText } from './getItemText';

/** The options that the driver can pick now. */
export function getChoices(entry: ChoiceBase, buffers: BufferMaps): ChoiceItem[] {
  // The key is the position among all the options, hidden ones included. If the first of three is
  // hidden, the others keep keys 1 and 2, so a stored index still means the same option.
  return [...entry.choiceDetails.values()].flatMap((value, key) => {
    const text = value.showOnScreen ? getItemText(entry, value, buffers) : undefined;
    return text ? [{ key, value, text }] : [];
  });
}
