import { appConstants } from '../constants/appConstants';
import { LogFeatures } from '../logging/LogFeatures';
import { logger } from '../logging/logger';
import type { SignInError } from './signInTypes';

const ownMessages: readonly (string | undefined)[] = Object.values(appConstants.auth0Errors);

/** The text under the fields of the sign-in page; none for the errors that the page has a banner for. */
export function getLoginErrorText(
  { name, message }: SignInError,
  translate: (key: string, englishDefault: string) => string,
): string | undefined {
  if (ownMessages.includes(name)) return undefined;
  logger.warn(
    LogFeatures.LOGIN,
    `getLoginErrorText - no text found for error : ${name}, error message: ${message}`,
  );
  return translate('login.login_error_messages.general_error', 'Login failed');
}
