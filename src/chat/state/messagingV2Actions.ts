import type { RoutePosition } from './conversationsReducer';
import { messagingV2ActionTypes as types } from './messagingV2ActionTypes';

export const messagingV2Actions = {
  /** The way to a position that somebody has shared. */
  setTolmarCoordinates: (points: RoutePosition[]) => ({ type: types.setTolmarCoordinates, payload: points }),
  /** No way to the position was found. */
  setTolmarError: (flag: boolean) => ({ type: types.setTolmarError, payload: flag }),
};
