import { StyleSheet } from 'react-native';

/** Keeps a text inside its box: it shrinks beside others, and a word that is longer than a line is broken. */
export const fittingText = StyleSheet.create({
  inRow: { flexShrink: 1, minWidth: 0 },
  inColumn: { maxWidth: '100%' },
});

/** The limit for the driver's text size within a ring or a round picture, which does not grow with it. */
export const largestInCircle = 1.2;
