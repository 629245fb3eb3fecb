/** The names by which screen readers and tests find a component. */
export interface ElementNames {
  testID?: string;
  accessibilityLabel?: string;
}

/** The names of an element with text. A screen reader reads the text, and never the identifier. */
export function elementNames({ testID, accessibilityLabel }: ElementNames): ElementNames {
  return { testID, accessibilityLabel: accessibilityLabel === testID ? undefined : accessibilityLabel };
}
