import type { ElementNames } from '../types/ElementNames';

/** The names of an element; one that has only a test identifier is read out by it. */
export function elementNames({ testID, accessibilityLabel }: ElementNames): ElementNames {
  return { testID, accessibilityLabel: accessibilityLabel ?? testID };
}
