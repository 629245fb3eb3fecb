export const alertActionTypes = { ignoreAlert: 'IGNORE_ALERT' } as const;
