import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import { appConstants } from '../../constants/appConstants';
import { useTexts } from '../../startup/useTexts';
import type { RootState } from '../../store/RootState';
import { getLoginErrorText } from '../getLoginErrorText';
import type { SignInError } from '../signInTypes';
import { authenticationStates } from '../state/authenticationStates';

/** The driver closed the page of a social sign-in: nothing went wrong. */
const cancelled = 'a0.session.user_cancelled';

export interface ShownSignInError {
  error: SignInError;
  isInvalidCredentials: boolean;
  isWithoutAccess: boolean;
  /** For every other failure. */
  text?: string;
}

/** Why the last sign-in or renewal failed, until the driver types again. */
export function useShownSignInError(): ShownSignInError | undefined {
  const t = useTexts();
  const state = useSelector(({ auth }: RootState) => auth.loggedInState);
  const error = useSelector(({ auth }: RootState) => auth.error);
  return useMemo(() => {
    const hasFailed =
      state === authenticationStates.log_in_failed || state === authenticationStates.refresh_tokens_failed;
    if (!hasFailed || error.name === cancelled) return undefined;
    const { invalidGrant, noDriverAppAccess } = appConstants.auth0Errors;
    return {
      error,
      isInvalidCredentials: error.name === invalidGrant,
      isWithoutAccess: error.name === noDriverAppAccess,
      text: getLoginErrorText(error, t),
    };
  }, [state, error, t]);
}
