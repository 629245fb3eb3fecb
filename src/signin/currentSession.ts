import { queryClient } from '@/core/queries/queryClient';
import { store } from '@/core/store/store';
import { tryStep } from '@/core/utils/failures';
import { dropLostPictures } from '@/platform/capture/lostPictures';
import type { AuthState } from './signInTypes';
import { authenticationStates } from './state/authStates';
import { storeText } from './storeText';

let session = 0;
let known = store.getState().auth;

store.subscribe(() => {
  const { auth } = store.getState();
  if (auth === known) return;
  const hasSignedOut = holdsTokens(known) && !holdsTokens(auth);
  const startsSignIn = isSigningIn(auth) && !isSigningIn(known);
  if (hasSignedOut || startsSignIn) session += 1;
  if (hasSignedOut) forgetDriver();
  known = auth;
});

/** Clears what lies outside of the state, however the session has ended. */
function forgetDriver(): void {
  // The next driver may be of another company.
  queryClient.clear();
  // Without a time of the sign-in no push is shown.
  void storeText('LoginTimestamp', '');
  void tryStep('lost pictures', dropLostPictures);
}

/**
 * Changes with every sign-out and every new sign-in. Answers to requests of an earlier session must not change the
 * present one.
 */
export const currentSession = (): number => session;

const holdsTokens = ({ accessToken, user }: AuthState) => !!(accessToken || user);
const isSigningIn = ({ loggedInState }: AuthState) => loggedInState === authenticationStates.logging_in;
