import type { SliceTransform } from '@/core/store/saving/loadSliceTransforms';
import type { AuthState } from '../signInTypes';
import { authenticationStates } from './authStates';

const { begin_logout, log_in_success } = authenticationStates;

/**
 * What was under way when the app was closed does not go on: nobody would end it. A driver whose sign-out broke off has
 * a screen to work on, and signs out again there.
 */
export const authPersistTransform: SliceTransform<AuthState> = {
  save: (auth) => auth,

  load(stored) {
    const auth = stored as unknown as AuthState;
    const isBrokenOff = auth.loggedInState === begin_logout && !!auth.selectedAppVersion;
    return {
      ...auth,
      ...(auth.showPasswordLoader && { showPasswordLoader: false }),
      ...(isBrokenOff && { loggedInState: log_in_success }),
    };
  },
};
