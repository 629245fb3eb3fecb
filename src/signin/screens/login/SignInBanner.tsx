/*
 * Picks one notice from the connection, the `auth` and `conversations` state and the result of
 * `useShownSignInError`. Three helpers are asked in a fixed order: errors the driver or an
 * administrator must deal with, then reasons for an automatic sign-out, then failures of the
 * service. The first text found wins, so a lower one shows only once those above it are gone. The
 * banner holds no state of its own, and a notice leaves when the store changes.
 */
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Alert } from 'component-kit/layout/Alert';
import { StyleSheet } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import {
  clearErrorState,
  updateAppAccessForceLogout,
  updateForceLogoutVisible,
} from '@/signin/state/authActions';
import { signOutReasons } from '@/signin/state/authStates';
import { useShownSignInError } from './useShownSignInError';

/** Why the driver is not signed in: at most one notice. */
export function SignInBanner() {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const shown = useShownSignInError();
  // Only a definite `false` counts as offline; while the connection is still unknown, the texts
  // about the service are used.
  const isOffline = useSelector(({ device }: RootState) => device.isConnected === false);
  const reason = useSelector(({ auth }: RootState) => auth.error.name);
  const isDriverIdNull = useSelector(({ auth }: RootState) => auth.isDriverIdNull);
  const hasLostVehicle = useSelector(({ auth }: RootState) => auth.showForceLogoutAlert);
  const hasLostAccess = useSelector(
    ({ auth, conversations }: RootState) => auth.showAppAccessForceLogout || conversations.showSignOutMessage,
  );

  // Credentials and access depend on a failed sign-in that is still shown, whereas
  // `isDriverIdNull` is a flag of its own and gives its text without one.
  const errorText = () => {
    if (shown?.isInvalidCredentials) {
      return t('login.invalidCredentialsError', 'The email or password is not correct.');
    }
    if (shown?.isWithoutAccess) {
      const text = 'For driver app access, Please contact administrator.';
      return t('login.login_error_messages.driver_app_access_error', text);
    }
    if (isDriverIdNull) {
      return t('login.login_error_messages.driverId_error', 'Login Failed, Please contact Administrator.');
    }
    return undefined;
  };
  const signOutText = () => {
    if (hasLostAccess) {
      const text = 'Your app access has been revoked. Please contact your administrator';
      return t('logout.appAccessSignoutDescription', text);
    }
    if (hasLostVehicle) {
      return t('logout.automaticSignoutDescription', 'Vehicle has been assigned to another driver.');
    }
    if (reason === signOutReasons.notRenewed) {
      const text = 'Your sign-in could not be renewed. Sign in again: what is not sent yet goes out then.';
      return t('logout.notRenewedDescription', text);
    }
    if (reason === signOutReasons.locationOff) {
      const text =
        'You can’t work without location. Switch it on in the settings of your device, then sign in again.';
      return t('logout.locationOffDescription', text);
    }
    return undefined;
  };
  // Handles what `errorText` leaves over. Being offline is tested first, as it explains a missing
  // answer better than a silent service does. Online, an unknown error with status 503 gives the
  // text that the service does not answer, and one with status 403 the text that signing in is
  // refused. Without `shown`, only the reason `noAnswer` gets this far.
  const failureText = () => {
    const hasNoAnswer = reason === signOutReasons.noAnswer;
    if (!shown && !hasNoAnswer) return undefined;
    if (isOffline) {
      return t('login.offlineError', 'You are offline. Connect to the internet, then sign in again.');
    }
    return !shown || shown.isUnanswered
      ? t('login.serviceError', 'The sign-in service does not answer. Wait a moment, then sign in again.')
      : t('login.refusedError', 'You can’t sign in now. Try again later, or ask your administrator.');
  };

  const error = errorText();
  // The text serves as key, so another message mounts a new alert instead of changing the one on
  // view.
  if (error) return <Alert key={error} type="error" message={error} containerStyle={styles.banner} />;

  const signOut = signOutText();
  if (signOut) {
    const close = () => {
      if (hasLostVehicle) dispatch(updateForceLogoutVisible(false));
      else if (hasLostAccess) dispatch(updateAppAccessForceLogout(false));
      else dispatch(clearErrorState());
    };
    return (
      <Alert
        key={signOut}
        type="info"
        title={t('login.automaticsignoutTitle', 'Automatic Signout')}
        message={signOut}
        containerStyle={styles.banner}
        close
        onClose={close}
      />
    );
  }

  const failure = failureText();
  return failure ? <Alert type="error" message={failure} containerStyle={styles.banner} /> : null;
}

const styles = StyleSheet.create({ banner: { marginTop: 16, borderRadius: 4 } });
