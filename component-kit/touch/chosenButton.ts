import type { AccessibilityProps } from 'react-native';

/** Tells a screen reader that a button is the chosen one of its kind. */
export const chosenButton = (isChosen = false): AccessibilityProps => ({ 'aria-selected': isChosen });
