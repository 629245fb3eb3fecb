/** The marks that a tab can carry. */
export const alertStyles = { hidden: 'default', warning: 'warning', alarm: 'alarm' } as const;

export type AlertStyle = (typeof alertStyles)[keyof typeof alertStyles];
