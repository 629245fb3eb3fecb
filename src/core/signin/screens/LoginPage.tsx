import { useEffect, useEffectEvent } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { configActions } from '../../configuration/state/configActions';
import { settingActions } from '../../device/state/settingActions';
import { environments } from '../../environments/environments';
import { featureDuties } from '../../featureDuties';
import { PageIds } from '../../pages/PageIds';
import type { AppDispatch } from '../../store/AppStore';
import type { RootState } from '../../store/RootState';
import { initAuth0 } from '../initAuth0';
import { authenticationStates } from '../state/authenticationStates';
import { automaticAuthenticationActions } from '../state/automaticAuthenticationActions';
import { ProfileActions } from '../state/profileActions';
import { updateLoginState } from '../state/sessionActions';
import { updateSelectedAppVersion } from '../updateSelectedAppVersion';
import { buildKind } from './buildKind';
import { ForcedLogoutNotice } from './ForcedLogoutNotice';
import { LoginTemplate } from './LoginTemplate';
import { SignInForm } from './SignInForm';
import { unlockTapCount } from './unlockTapCount';
import { useUnfinishedSignOut } from './useUnfinishedSignOut';

/** Where nobody is signed in. */
export function LoginPage() {
  const dispatch = useDispatch<AppDispatch>();
  const state = useSelector(({ auth }: RootState) => auth.loggedInState);
  const appVersion = useSelector(({ auth }: RootState) => auth.selectedAppVersion);
  const isForced = state === authenticationStates.force_logout;

  const beginAnew = useEffectEvent(() => {
    if (appVersion) dispatch(updateSelectedAppVersion());
    dispatch(settingActions.setVehicle(undefined));
    dispatch(automaticAuthenticationActions.updateIsVehicleUsed(false));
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
    if (isForced) featureDuties.updateNotificationLoader?.({});
  }, [isForced]);

  useReleasedEnvironment();
  useUnfinishedSignOut();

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

/** Released builds talk to the first environment, unless the driver unlocked the choice; so does one with no other. */
function useReleasedEnvironment(): void {
  const dispatch = useDispatch<AppDispatch>();
  const tapCount = useSelector(({ setting }: RootState) => setting.tapCount);
  const isConnected = useSelector(({ device }: RootState) => device.isConnected);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the network's return is a new chance to renew the tokens
  useEffect(() => {
    const canChoose = buildKind() === 'test' || tapCount === unlockTapCount;
    if (canChoose && environments.length > 1) return;
    dispatch(configActions.setEnvironment(environments[0]));
    void dispatch(initAuth0());
  }, [tapCount, isConnected, dispatch]);
}
