import type { RootState } from './storeTypes';

/**
 * Whether the app has heard that another driver has taken the vehicle. This one may then be in his own car, and where
 * that goes is his own affair.
 */
export const hasLostVehicle = ({ auth }: Pick<RootState, 'auth'>): boolean =>
  auth.sessionId !== undefined && auth.lostSessionId === auth.sessionId;

/** Where the vehicle is, for a report of the older platform. Nothing when that is not known, or when it is lost. */
export const placeToReport = (state: Pick<RootState, 'auth' | 'driveState'>) =>
  hasLostVehicle(state) ? undefined : state.driveState.location;
