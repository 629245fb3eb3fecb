import { queryClient } from '@/core/queries/queryClient';
import { store } from '@/core/store/store';
import type { AuthState } from './signInTypes';
import { authenticationStates } from './state/authStates';

let session = 0;
let known = store.getState().auth;

store.subscribe(() => {
  const { auth } = store.getState();
  if (auth === known) return;
  const hasSignedOut = holdsTokens(known) && !holdsTokens(auth);
  const startsSignIn = isSigningIn(auth) && !isSigningIn(known);
  if (hasSignedOut || startsSignIn) session += 1;
  // The next driver may be of another company.
  if (hasSignedOut) queryClient.clear();
  known = auth;
});

/**
 * Changes with every sign-out and every new sign-in. Answers to requests of an earlier session must not change the
 * present one.
 */
export const currentSession = (): number => session;

const holdsTokens = ({ accessToken, user }: AuthState) => !!(accessToken || user);
const isSigningIn = ({ loggedInState }: AuthState) => loggedInState === authenticationStates.logging_in;
