import type { ElementNames } from '../types/ElementNames';

/** The names of an element that holds words: a screen reader says those, never an identifier. */
export function elementNames({ testID, accessibilityLabel }: ElementNames): ElementNames {
  return { testID, accessibilityLabel: accessibilityLabel === testID ? undefined : accessibilityLabel };
}
