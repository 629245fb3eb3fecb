import type { SliceTransform } from '@/core/store/saving/loadSliceTransforms';
import type { AuthState } from '../signInTypes';
import { authenticationStates, vehicleLinkStates } from './authStates';

const { begin_logout, log_in_success } = authenticationStates;

/**
 * What was under way when the app was closed does not go on: nobody would end it. But a driver who was leaving still is,
 * whichever step of the sign-out broke off: the dialog over his screen takes all of them again.
 */
export const authPersistTransform: SliceTransform<AuthState> = {
  save: (auth) => auth,

  load(stored) {
    const auth = stored as unknown as AuthState;
    const isBrokenOff = auth.loggedInState === begin_logout && !!auth.selectedAppVersion;
    return {
      ...auth,
      ...(auth.showPasswordLoader && { showPasswordLoader: false }),
      ...(isBrokenOff && { loggedInState: log_in_success, vehicleLinkState: vehicleLinkStates.unlinking }),
    };
  },
};
