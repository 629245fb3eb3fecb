/** The names by which a component is found, by people with a screen reader and by tests. */
export interface ElementNames {
  testID?: string;
  accessibilityLabel?: string;
}
