/** Who wrote a message. */
export const RoleType = { driver: 'driver', dispatcher: 'dispatcher' } as const;

export type RoleType = (typeof RoleType)[keyof typeof RoleType];
