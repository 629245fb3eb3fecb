import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import { httpStatusCodes } from '@/core/bff/HttpResponse';
import { appConstants } from '@/core/constants/appConstants';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { RootState } from '@/core/store/storeTypes';
import { noAnswer } from '@/signin/provider/providerRequests';
import type { SignInError } from '@/signin/signInTypes';
import { authenticationStates } from '@/signin/state/authStates';

const ownMessages: readonly (string | undefined)[] = Object.values(appConstants.auth0Errors);

/** The driver closed the page of a social sign-in: nothing went wrong. */
const cancelled = 'a0.session.user_cancelled';

export interface ShownSignInError {
  error: SignInError;
  isInvalidCredentials: boolean;
  isWithoutAccess: boolean;
  /** Set when the driver's entries were not judged: the service is out of reach, or has failed itself. */
  isUnanswered: boolean;
  /** The text for every other failure. */
  text?: string;
}

/** Why the last sign-in or renewal failed, until the driver types again. */
export function useShownSignInError(): ShownSignInError | undefined {
  const t = useTranslate();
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
      isUnanswered: isUnanswered(error),
      text: getLoginErrorText(error, t),
    };
  }, [state, error, t]);
}

// A missing access is a judgement too, though `login` gives it the status of a failed service.
const isUnanswered = ({ name, status = 0 }: SignInError) =>
  name === noAnswer || (status >= httpStatusCodes.internalServerError_500 && !ownMessages.includes(name));

/** The text under the fields of the sign-in page; none for the errors that the page has a banner for. */
export function getLoginErrorText(
  error: SignInError,
  translate: (key: string, englishDefault: string) => string,
): string | undefined {
  const { name, message } = error;
  if (isUnanswered(error) || ownMessages.includes(name)) return undefined;
  logger.warn(
    LogFeatures.LOGIN,
    `getLoginErrorText - no text found for error : ${name}, error message: ${message}`,
  );
  return translate('login.login_error_messages.general_error', 'Login failed');
}
