import type { i18n } from '../../startup/i18n';

// Every group begins with its separator: with an optional one a long text without "@" would take for ever.
const emailAddress = /^\w+(?:[.+-]\w+)*@\w+(?:[.-]\w+)*\.\w{2,}$/;

/** What is wrong with the first field, or nothing. Only a reset mail needs a real address. */
export function emailProblem(text: string, isForgotMode: boolean, t: typeof i18n.t): string | undefined {
  if (!text.trim()) return t('login.emptyEmailFieldError', 'Enter a email');
  if (isForgotMode && !emailAddress.test(text.trim()))
    return t('login.invalidEmailError', 'Enter a valid email');
  return undefined;
}
