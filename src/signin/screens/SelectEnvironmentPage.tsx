import { Button } from 'component-kit/basics/Button';
import { Typography } from 'component-kit/basics/Typography';
import { Dialog } from 'component-kit/dialogs/Dialog';
import { DialogActions } from 'component-kit/dialogs/DialogActions';
import { DialogTitle } from 'component-kit/dialogs/DialogTitle';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Radio } from 'component-kit/inputs/Radio';
import { ListItem } from 'component-kit/lists/ListItem';
import { ListItemAsset } from 'component-kit/lists/ListItemAsset';
import { ListItemContent } from 'component-kit/lists/ListItemContent';
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { bffConnectionStates } from '@/core/bff/bffConnectionStates';
import { userTokenClaims } from '@/core/constants/userTokenClaims';
import { awaitDuties } from '@/core/duties';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { PageIds } from '@/core/pages/PageIds';
import { PageNames } from '@/core/pages/PageNames';
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import { FullScreenLoader } from '@/core/screens/FullScreenLoader';
import { platformOf } from '@/core/store/driverPlatform';
import type { AppDispatch, AppThunk, RootState } from '@/core/store/storeTypes';
import { deviceInfo } from '@/platform/device/deviceInfo';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { isQuillonOnlyDriver } from '../driverAccess';
import type { AppVersion } from '../signInTypes';
import { signOutBecause } from '../signout/signOutBecause';
import { type AuthAction, auth0ActionTypes } from '../state/authActions';
import { signOutReasons } from '../state/authStates';
import { updateSelectedAppVersion } from '../updateSelectedAppVersion';
import { BottomBar } from './frame/pageParts';
import { SetupPageTemplate } from './frame/SetupPageTemplate';

/** Sets the platform that the driver has chosen, and prepares the app for the fleet platform. */
const chooseAppVersion =
  (version: AppVersion): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { user, driverId, isDriverIdNull } = getState().auth;
    if (platformOf(version) === 'fleet' && !driverId && !isDriverIdNull) {
      // The backend has not told yet whether the driver has an id there.
      await dispatch(signOutBecause(signOutReasons.noAnswer));
      return;
    }
    dispatch(updateSelectedAppVersion(version, { ...user, isDriverIdNull: !driverId }));
    if (platformOf(version) === 'older' || !driverId) return;

    const userId = String(user?.[userTokenClaims.quillon] ?? '');
    try {
      if (getState().bffReducer.connectionState === bffConnectionStates.idle) {
        await (await awaitDuties()).requestPreferences();
      }
      await keyValueStore.setItem('userId', userId);
    } catch (error) {
      logger.warn(LogFeatures.LOGIN, 'SelectEnvironmentPage | choice not completed', String(error));
      return;
    }
    await (await awaitDuties()).createDownloadFolder(userId).catch(() => undefined);
    dispatch(
      mainNavigationActions.changeCurrentPage(PageNames.ActivityNavigator, PageIds.ActivityNavigator, false),
    );
  };

/** A driver whom both platforms know chooses the one to work with. */
export function SelectEnvironmentPage() {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const isWorkingOut = useSelector(({ auth }: RootState) => auth.showAuthenticationLoader);
  const hasNoChoice = useInterruptedSignIn();
  const [selected, setSelected] = useState<AppVersion>('v2');
  const [isDialogOpen, setIsDialogOpen] = useState(false);

  useEffect(
    () => () => {
      dispatch({ type: auth0ActionTypes.setAuthenticationLoader, payload: false } satisfies AuthAction);
    },
    [dispatch],
  );

  if (isWorkingOut) return <FullScreenLoader />;
  if (hasNoChoice) {
    const text = 'Connection lost. Your sign-in goes on when it is back.';
    return <FullScreenLoader content={t('environment.connectionLost', text)} />;
  }

  const options: readonly { version: AppVersion; title: string; helperText: string }[] = [
    {
      version: 'v1',
      title: t('environment.version1', 'KR-PLYX SOLO'),
      helperText: t('environment.helperTextV1', 'Subcontractor app for DOVRA environment'),
    },
    {
      version: 'v2',
      title: t('environment.version2', '{{appTitle}}', { appTitle: deviceInfo.appName }),
      helperText: t('environment.helperTextV2', 'Driver app for VELDOR environment'),
    },
  ];
  const choose = () => {
    setIsDialogOpen(false);
    void dispatch(chooseAppVersion(selected));
  };
  return (
    <SetupPageTemplate title={t('environment.selectEnvironment', 'Select environment')} helperText="">
      <View style={styles.list}>
        {options.map(({ version, title, helperText }, index) => (
          <ListItem
            key={version}
            testID={`environment-${version}`}
            checked={selected === version}
            topDivider={index > 0}
            onPress={() => setSelected(version)}
          >
            <Radio size="small" checked={selected === version} />
            <ListItemContent>
              <ListItemAsset titleVariant="body1Bold" title={title} subtitle={helperText} />
            </ListItemContent>
          </ListItem>
        ))}
      </View>
      <BottomBar>
        <Button
          testID="continue"
          size="large"
          onPress={() => (platformOf(selected) === 'older' ? setIsDialogOpen(true) : choose())}
        >
          {t('environment.continueBtn', 'Continue')}
        </Button>
      </BottomBar>
      <Dialog
        open={isDialogOpen}
        onRequestClose={() => setIsDialogOpen(false)}
        containerStyle={styles.dialog}
      >
        <DialogTitle
          title={t('selectEnvironment.background.location.dialog.title', 'Background Location Access')}
          onClose={() => setIsDialogOpen(false)}
        />
        <Typography style={styles.dialogText}>
          {t('selectEnvironment.background.location.dialog.text', backgroundLocationText)}
        </Typography>
        <DialogActions
          action={t('selectEnvironment.background.location.dialog.action.title', 'Proceed')}
          onAction={choose}
        />
      </Dialog>
    </SetupPageTemplate>
  );
}

const backgroundLocationText =
  'App collects location data for KR Plyx Solo version even in background to actively calculate drive states ' +
  'and enables app functionality based on the state. Tap Proceed to allow the background location permission';

/**
 * Continues a sign-in that was interrupted by a lost network or the end of the app. True for a driver whom only the
 * fleet platform knows, and who has nothing to choose.
 */
function useInterruptedSignIn(): boolean {
  const dispatch = useDispatch<AppDispatch>();
  const { getState } = useStore<RootState>();
  const isFleetDriver = useSelector(({ auth }: RootState) => isQuillonOnlyDriver(auth.user));
  const isConnected = useSelector(({ device }: RootState) => !!device.isConnected);

  const goOn = useEffectEvent(() => {
    const { driverId, showAuthenticationLoader } = getState().auth;
    if (!isConnected || !(isFleetDriver || showAuthenticationLoader)) return;
    // Only the status has to be asked for again. A missing driver id comes with the preferences, which
    // `ConfigurationLoader` asks for.
    dispatch({ type: auth0ActionTypes.setAuthenticationLoader, payload: true } satisfies AuthAction);
    if (driverId) void awaitDuties().then((all) => all.requestDriverStatus(driverId));
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the sign-in continues when the network is back
  useEffect(() => goOn(), [isConnected]);

  return isFleetDriver;
}

const styles = StyleSheet.create({
  list: { flex: 1, marginHorizontal: 16 },
  dialog: { maxWidth: 480 },
  dialogText: { margin: 16 },
});
