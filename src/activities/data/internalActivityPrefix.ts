/** Begins the id of an activity that the backend does not know yet; its start time follows. */
export const internalActivityPrefix = 'internal_';
