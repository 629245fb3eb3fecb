import type { ElementNames } from './elementNames';
import { elementNames } from './elementNames';

/** The names of a control. Only one without words, such as an icon to press, is read out by its identifier. */
export function controlNames(names: ElementNames, hasWords: boolean): ElementNames {
  if (hasWords) return elementNames(names);
  return { ...names, accessibilityLabel: names.accessibilityLabel ?? names.testID };
}
