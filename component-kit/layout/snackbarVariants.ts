/** The layouts of a snack bar. */
export const variants = {
  default: 'default',
  singleLine: 'singleLine',
  multiLine: 'multiLine',
  longerAction: 'longerAction',
} as const;

export type SnackbarVariant = keyof typeof variants;
