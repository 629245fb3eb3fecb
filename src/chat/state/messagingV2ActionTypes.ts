export const messagingV2ActionTypes = {
  setTolmarCoordinates: 'SET_TOLMAR_COORDINATES',
  setTolmarError: 'SET_TOLMAR_ERROR',
} as const;
