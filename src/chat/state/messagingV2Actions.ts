import type { RoutePosition } from './conversationsReducer';

export const messagingV2ActionTypes = {
  setTolmarCoordinates: 'SET_TOLMAR_COORDINATES',
  setTolmarError: 'SET_TOLMAR_ERROR',
} as const;

export const messagingV2Actions = {
  /** The way to a position that somebody has shared. */
  setTolmarCoordinates: (points: RoutePosition[]) => ({
    type: messagingV2ActionTypes.setTolmarCoordinates,
    payload: points,
  }),
  /** No way to the position was found. */
  setTolmarError: (flag: boolean) => ({ type: messagingV2ActionTypes.setTolmarError, payload: flag }),
};
