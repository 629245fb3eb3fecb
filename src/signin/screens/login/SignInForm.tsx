/*
 * Holds the entries of the driver and switches between two modes, signing in and asking for a
 * reset link; the email is shared by both. Local state keeps what was typed and the errors of the
 * fields, while progress and failure of a sign-in come from the `auth` state. Pressing the button
 * checks the fields, then dispatches `login`, whose outcome returns through the store to the
 * banner and the fields. The reset instead awaits its result and keeps it locally. Typing
 * withdraws the last failure, unless a sign-in is running.
 */
import { Button } from 'component-kit/basics/Button';
import { Link } from 'component-kit/basics/Link';
import { Typography } from 'component-kit/basics/Typography';
import { type Translate, useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { CircularProgress } from 'component-kit/indicators/CircularProgress';
import { TextField } from 'component-kit/inputs/TextField';
import { Alert } from 'component-kit/layout/Alert';
import { EmptyState } from 'component-kit/layout/EmptyState';
import { useTheme } from 'component-kit/themes/useTheme';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, type TextInputInstance, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { appConstants } from '@/core/constants/appConstants';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { login } from '@/signin/login';
import { resetPasswordLink } from '@/signin/password/resetPasswordLink';
import { clearAuthErrors, clearErrorState, updateLoginState } from '@/signin/state/authActions';
import { authenticationStates } from '@/signin/state/authStates';
import { EnvironmentChoice } from './EnvironmentChoice';
import { SignInBanner } from './SignInBanner';
import { SocialSignIn } from './SocialSignIn';
import { useShownSignInError } from './useShownSignInError';

// Every group begins with a mandatory separator: with an optional one, checking a long text without "@" would take for
// ever.
const emailAddress = /^\w+(?:[.+-]\w+)*@\w+(?:[.-]\w+)*\.\w{2,}$/;

/** Signs the driver in, or has a reset link mailed to a driver who forgot the password. */
export function SignInForm() {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const { palette } = useTheme().colors;
  const auth = useSelector((state: RootState) => state.auth);
  const shown = useShownSignInError();
  // A connection that is still unknown counts as not connected, so the effect below also runs when
  // the first definite answer is yes.
  const isConnected = useSelector(({ device }: RootState) => device.isConnected === true);
  const [isForgotMode, setIsForgotMode] = useState(false);
  const [isResetting, setIsResetting] = useState(false);
  const [isResetSent, setIsResetSent] = useState(false);
  const [hasResetFailed, setHasResetFailed] = useState(false);
  const [email, setEmail] = useState('');
  const [password, setPassword] = useState('');
  // These two hold what the form itself finds wrong with an entry. What the service finds wrong
  // arrives through `shown`.
  const [emailError, setEmailError] = useState<string>();
  const [passwordError, setPasswordError] = useState<string>();
  // Empty in forgot mode, where the password field is not rendered. The submit key of the email
  // field calls it with `?.` and so does nothing there.
  const passwordField = useRef<TextInputInstance>(null);

  // Checked here, since the keyboard reaches the fields beneath the progress indicator.
  const isSigningIn = auth.loggedInState === authenticationStates.logging_in;
  // Takes back the last failure in the store. It runs on every keystroke in either field, so both
  // conditions dispatch only when there is something to take back.
  const forgetErrors = () => {
    // A keystroke during a sign-in would otherwise turn `logging_in` into `logged_out`, which
    // removes the progress indicator and opens the guard in `signIn` for a second request.
    if (isSigningIn) return;
    if (auth.showForceLogoutAlert || auth.showAppAccessForceLogout || auth.isDriverIdNull) {
      dispatch(clearAuthErrors(false));
    }
    if (auth.loggedInState !== authenticationStates.logged_out || auth.error.name) {
      dispatch(updateLoginState(authenticationStates.logged_out));
    }
  };
  // Reads `shown` at the moment the connection returns, without making it a dependency; as one, a
  // service failure while online would be wiped as soon as it appeared. Wrong credentials stay on
  // view, because only unanswered attempts are forgotten.
  const forgetLostNetwork = useEffectEvent(() => shown?.isUnanswered && forgetErrors());
  // Back online, the driver would read that he has to wait for the service, which nobody has asked yet.
  useEffect(() => {
    if (isConnected) forgetLostNetwork();
  }, [isConnected]);
  // Stores the problem as well as returning the verdict, so a valid address also removes an older
  // error. It runs on leaving the field and before each request.
  const checkEmail = () => {
    const problem = emailProblem(email, isForgotMode, t);
    setEmailError(problem);
    return !problem;
  };
  const signIn = () => {
    if (isSigningIn) return;
    if (auth.error.name === appConstants.auth0Errors.noDriverAppAccess) dispatch(clearErrorState());
    // Kept in a variable and not returned on at once, so that with both fields empty both errors
    // appear after one press.
    const isEmailValid = checkEmail();
    // The password is taken as typed: blanks alone pass this test and are sent. The email is
    // trimmed, since a keyboard's suggestion often adds a blank at its end.
    if (!password) return setPasswordError(t('login.emptyPasswordFieldError', 'Enter a password'));
    if (!isEmailValid) return;
    setPasswordError(undefined);
    void dispatch(login(email.trim(), password));
  };
  const sendResetLink = async () => {
    setHasResetFailed(false);
    // A second press while a request is under way ends here, so one wait gives one mail.
    if (isResetting || !checkEmail()) return;
    setIsResetting(true);
    const isAccepted = await dispatch(resetPasswordLink(email.trim()));
    setIsResetting(false);
    // An answer of `true` shows the instructions and no failure. With `false` or no value at all,
    // the first flag is false and the second true, so the notice that nothing was sent appears.
    setIsResetSent(isAccepted === true);
    setHasResetFailed(!isAccepted);
  };
  // Clears what belongs to the reset but keeps the email, so the driver need not type it again to
  // sign in.
  const returnToSignIn = () => {
    setIsForgotMode(false);
    setIsResetSent(false);
    setHasResetFailed(false);
    setEmailError(undefined);
  };

  // Used both under the reset button and on the page with the instructions, so the way back is the
  // same before and after sending.
  const returnLink = (
    <View style={styles.centred}>
      <Link testID="returnToSignIn" onClick={returnToSignIn}>
        {t('login.returnToSignin', 'Return to sign in')}
      </Link>
    </View>
  );

  // The driver may have remembered his password before the answer came.
  if (isForgotMode && isResetSent) {
    return (
      <>
        <EmptyState
          color="success"
          icon={<Icon>mail-outline</Icon>}
          title={t('login.instructionsTitle', 'Instructions sent!')}
          subtitle={
            <Typography variant="body2" style={styles.centredText}>
              {t('login.instructionDescription', 'A link to reset your password has been sent to:')}
              {'\n'}
              <Typography variant="body2Bold">{email}</Typography>
            </Typography>
          }
        />
        {returnLink}
      </>
    );
  }

  // Marks both fields for wrong credentials and for failures with a general text. An unanswered
  // attempt has neither, so a service that is down does not make correct entries look wrong.
  const areFieldsWrong = shown?.isInvalidCredentials || !!shown?.text;
  // For wrong credentials that come with a message, `shown.text` is undefined: the fields turn red
  // and the banner alone gives the reason. An unknown error with a message brings its general text
  // here, and one without a message gets the default.
  const failureText = shown?.error.message ? shown.text : t('login.default_login_error', 'login failed...');
  return (
    <>
      {isSigningIn && (
        <CircularProgress blockUI size="large" description={t('selectVehicle.loadingText', 'Loading...')} />
      )}
      <Typography variant="h5">
        {isForgotMode
          ? t('login.forgot_password_title', 'Forgot your password?')
          : t('login.sign_in_form_title', 'Sign in')}
      </Typography>
      {isForgotMode && (
        <Typography style={{ color: palette.text.secondary }}>
          {t('login.forgot_password_subtitle', 'We’ll email you a link to reset it')}
        </Typography>
      )}
      {isForgotMode && hasResetFailed ? (
        <Alert
          type="error"
          message={t(
            'login.resetNotSent',
            'The email was not sent. Check your connection and the address, then try again.',
          )}
          containerStyle={styles.notice}
        />
      ) : (
        <SignInBanner />
      )}
      <TextField
        testID="email"
        type="email"
        label={t('login.email_title', 'Email')}
        placeholder={t('login.email_placeholder', 'Email/username')}
        autoCapitalize="none"
        autoComplete="username"
        autoCorrect={false}
        value={email}
        error={areFieldsWrong || !!emailError}
        helperText={emailError}
        returnKeyType={isForgotMode ? 'done' : 'next'}
        onChangeText={(text) => {
          // A changed entry makes the earlier verdicts void, both the local one and the one in the
          // store, and the banner goes with them.
          setEmail(text);
          setEmailError(undefined);
          forgetErrors();
        }}
        onBlur={checkEmail}
        onSubmitEditing={() => passwordField.current?.focus()}
        containerStyle={styles.field}
      />
      {isForgotMode ? (
        <>
          <Button
            testID="resetPassword"
            size="large"
            loading={isResetting}
            containerStyle={styles.field}
            onPress={() => void sendResetLink()}
          >
            {t('password.reset', 'Reset password')}
          </Button>
          {returnLink}
        </>
      ) : (
        <>
          <TextField
            testID="password"
            type="password"
            label={t('login.password_title', 'Password')}
            placeholder={t('login.password_placeholder', 'Password')}
            autoCapitalize="none"
            autoComplete="current-password"
            inputRef={passwordField}
            value={password}
            error={areFieldsWrong || !!passwordError}
            helperText={passwordError ?? failureText}
            onChangeText={(text) => {
              setPassword(text);
              forgetErrors();
            }}
            onFocus={() => setPasswordError(undefined)}
            onSubmitEditing={signIn}
            containerStyle={styles.field}
          />
          <View style={styles.forgot}>
            <Link
              testID="forgotPassword"
              onClick={() => {
                // The page for a new password does not show why the last sign-in has failed.
                forgetErrors();
                // The sign-in mode is left without clearing the fields; an email already typed is
                // ready for the reset.
                setIsForgotMode(true);
              }}
            >
              {t('login.forgot_password_link', 'Forgot password')}
            </Link>
          </View>
          <Button testID="signIn" size="large" containerStyle={styles.field} onPress={signIn}>
            {t('login.sign_in_button_title', 'Sign in')}
          </Button>
        </>
      )}
      <EnvironmentChoice />
      <SocialSignIn />
    </>
  );
}

/** What is wrong with the user name, or nothing. Only a reset mail needs a real address. */
function emailProblem(text: string, isForgotMode: boolean, t: Translate): string | undefined {
  // Blanks alone count as empty, in line with the trimming before each request.
  if (!text.trim()) return t('login.emptyEmailFieldError', 'Enter a email');
  // A plain user name such as "driver7" is good enough to sign in with, but fails here in forgot
  // mode because a mail needs somewhere to go.
  if (isForgotMode && !emailAddress.test(text.trim()))
    return t('login.invalidEmailError', 'Enter a valid email');
  return undefined;
}

const styles = StyleSheet.create({
  field: { marginTop: 16 },
  notice: { marginTop: 16, borderRadius: 4 },
  forgot: { alignItems: 'flex-start', marginTop: 12 },
  centred: { alignItems: 'center', marginTop: 24 },
  centredText: { textAlign: 'center' },
});
