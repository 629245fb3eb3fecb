/*
 * Shows a driver who is not signed in one of two frames, picked by `auth.loggedInState`: the
 * notice of a forced logout, or the sign-in form. Mounting resets the vehicle, its flag and the
 * sign-out states in the store; unmounting dispatches the update of the vehicle access status. Two
 * hooks run beside the frames: one sets the environment where there is no choice, the other sends
 * what an earlier sign-out left behind. They belong to the page and not to a frame, so a switch
 * between notice and form does not restart them.
 */
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Alert } from 'component-kit/layout/Alert';
import { formatDateTime } from 'component-kit/utils/formatDateTime';
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { configActions } from '@/core/configuration/state/configActions';
import { settingActions } from '@/core/device/state/settingActions';
import { environments } from '@/core/environments/environments';
import { PageIds } from '@/core/pages/PageIds';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { messagingActions } from '@/messaging/state/messagingActions';
import { initAuth0 } from '@/signin/provider/initAuth0';
import { updateLoginState } from '@/signin/state/authActions';
import { authenticationStates } from '@/signin/state/authStates';
import { automaticAuthenticationActions } from '@/signin/state/automaticAuthenticationActions';
import { ProfileActions } from '@/signin/state/profileActions';
import { updateSelectedAppVersion } from '@/signin/updateSelectedAppVersion';
import { LoginTemplate } from '../frame/LoginTemplate';
import { buildKind, unlockTapCount } from '../frame/testClickWithPattern';
import { ForceLogoutVehicleItem } from './ForceLogoutVehicleItem';
import { SignInForm } from './SignInForm';
import { useUnfinishedSignOut } from './useUnfinishedSignOut';

/** The page on view while nobody is signed in. */
export function LoginPage() {
  const dispatch = useDispatch<AppDispatch>();
  const state = useSelector(({ auth }: RootState) => auth.loggedInState);
  const appVersion = useSelector(({ auth }: RootState) => auth.selectedAppVersion);
  const isForced = state === authenticationStates.force_logout;

  // As an effect event this reads the state and version of the latest render, while the effect
  // that calls it runs on mount only. With these values as dependencies, a change of the login
  // state would reset the vehicle again.
  const beginAnew = useEffectEvent(() => {
    if (appVersion) dispatch(updateSelectedAppVersion());
    dispatch(settingActions.setVehicle(undefined));
    dispatch(automaticAuthenticationActions.updateIsVehicleUsed(false));
    // A forced logout has to survive the reset: it selects the notice below, and
    // `useUnfinishedSignOut` retries messages only in that state. Another leftover, such as
    // `log_in_failed`, becomes `logged_out`.
    if (state !== authenticationStates.logged_out && !isForced) {
      dispatch(updateLoginState(authenticationStates.logged_out));
    }
    dispatch(ProfileActions.resetSignoutStates());
  });
  const endHandOver = useEffectEvent(() => {
    dispatch(automaticAuthenticationActions.updateVehicleAccessStatus());
  });
  useEffect(() => {
    beginAnew();
    return () => endHandOver();
  }, []);

  useEffect(() => {
    if (isForced) dispatch(messagingActions.updateNotificationLoader({}));
  }, [isForced, dispatch]);

  useReleasedEnvironment();
  useUnfinishedSignOut();

  // Both branches render the same component in the same place. The different keys make React mount
  // a new template on a switch, so no state of the old frame is carried over.
  return isForced ? (
    <LoginTemplate key="forced" pageId={PageIds.ForceLogout}>
      <ForcedLogoutNotice />
    </LoginTemplate>
  ) : (
    <LoginTemplate key="form" pageId={PageIds.Login}>
      <SignInForm />
    </LoginTemplate>
  );
}

/**
 * Sets the first environment when there is no choice: in a released build whose choice is not unlocked, and in a build
 * that has only one environment.
 */
function useReleasedEnvironment(): void {
  const dispatch = useDispatch<AppDispatch>();
  const tapCount = useSelector(({ setting }: RootState) => setting.tapCount);
  const isConnected = useSelector(({ device }: RootState) => device.isConnected);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the tokens may be renewed when the network is back
  useEffect(() => {
    // The tap count has to equal `unlockTapCount`; one tap more counts as locked. With three
    // environments, a released build at 0 taps gets the first one, while a test build leaves here
    // and keeps its choice.
    const canChoose = buildKind() === 'test' || tapCount === unlockTapCount;
    if (canChoose && environments.length > 1) return;
    dispatch(configActions.setEnvironment(environments[0]));
    void dispatch(initAuth0());
  }, [tapCount, isConnected, dispatch]);
}

/** Tells the driver that another one has taken the vehicle, which vehicle it is, and when that was. */
function ForcedLogoutNotice() {
  const t = useTranslate();
  const data = useSelector(({ auth }: RootState) => auth.forceLogoutData);
  // The last entry of the list is the vehicle shown; with an empty list this is undefined and the
  // item is left out.
  const vehicle = useSelector(({ auth }: RootState) => auth.linkedVehicles.at(-1));
  return (
    <>
      <Typography>{formatDateTime(data?.Date, 'hh:mm A - MMM DD, YYYY')}</Typography>
      <Alert
        type="warning"
        message={t('login.signedOutText', 'You have been signed out from the vehicle by another user')}
        containerStyle={styles.notice}
      />
      {vehicle && <ForceLogoutVehicleItem vehicle={vehicle} />}
    </>
  );
}

const styles = StyleSheet.create({
  notice: { marginVertical: 16, borderRadius: 4 },
});
