import { platformOf } from '@/core/store/driverPlatform';
import type { SliceTransform } from '@/core/store/saving/loadSliceTransforms';
import { withoutNulls } from '../driverAccess';
import type { AuthState } from '../signInTypes';
import { authenticationStates, vehicleLinkStates } from './authStates';

const { begin_logout, log_in_success } = authenticationStates;
const { linked, unlinking } = vehicleLinkStates;

/**
 * Work that was under way when the app was closed does not continue, so its indicators are reset. Only a sign-out that
 * has begun is resumed: the dialog over the driver's screen takes all its steps again. On the older platform, a driver
 * who is not registered as leaving yet has lost his vehicle, and his main screen begins that sign-out anew.
 */
export const authPersistTransform: SliceTransform<AuthState> = {
  save: (auth) => auth,

  load(stored) {
    const auth = stored as unknown as AuthState;
    const isBrokenOff = auth.loggedInState === begin_logout && !!auth.selectedAppVersion;
    const isLeaving = platformOf(auth.selectedAppVersion) === 'fleet' || auth.vehicleLinkState !== linked;
    return {
      ...auth,
      // Earlier versions of the app have saved it as the backend had sent it, possibly as a number.
      ...(auth.driverId && { driverId: String(auth.driverId) }),
      // An earlier version has saved the claims as they came.
      ...(auth.user && { user: withoutNulls(auth.user) }),
      ...(auth.showPasswordLoader && { showPasswordLoader: false }),
      ...(isBrokenOff && {
        loggedInState: log_in_success,
        vehicleLinkState: isLeaving ? unlinking : linked,
      }),
    };
  },
};
