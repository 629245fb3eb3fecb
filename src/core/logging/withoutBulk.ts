type Slices = Record<string, Record<string, unknown> | undefined>;

/** The whole state without the lists that would fill a log file by themselves. */
export function withoutBulk(state: unknown): unknown {
  if (!state || typeof state !== 'object') return state;
  const { activityReducer, driveState, ...others } = state as Slices;
  return {
    ...others,
    ...(activityReducer && { activityReducer: withoutActivities(activityReducer) }),
    ...(driveState && { driveState: { ...driveState, lastLocations: '[...]' } }),
  };
}

function withoutActivities(slice: Record<string, unknown>): Record<string, unknown> {
  const { db } = slice;
  return { ...slice, activityData: [], ...(db ? { db: { ...db, upgradeJson: '...' } } : {}) };
}
