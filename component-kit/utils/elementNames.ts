/** The names by which a component is found, by people with a screen reader and by tests. */
export interface ElementNames {
  testID?: string;
  accessibilityLabel?: string;
}

/** The names of an element that holds words: a screen reader says those, never an identifier. */
export function elementNames({ testID, accessibilityLabel }: ElementNames): ElementNames {
  return { testID, accessibilityLabel: accessibilityLabel === testID ? undefined : accessibilityLabel };
}
