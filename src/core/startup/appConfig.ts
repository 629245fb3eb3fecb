/** How the app is called: `name` in addresses and ids, `displayName` in texts. */
export const appConfig = { name: 'Corvanta', displayName: 'Corvanta' } as const;
