import type { AccessibilityProps } from 'react-native';

/** Tells a screen reader that this button of a group is chosen. */
export const chosenButton = (isChosen = false): AccessibilityProps => ({ 'aria-selected': isChosen });
