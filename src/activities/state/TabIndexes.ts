/** The tabs of the list of actions. */
export const TabIndexes = { Activities: 0, Registrations: 1 } as const;
