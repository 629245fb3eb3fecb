import { Button } from 'component-kit/basics/Button';
import { Divider } from 'component-kit/basics/Divider';
import { Link } from 'component-kit/basics/Link';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { CircularProgress } from 'component-kit/indicators/CircularProgress';
import { TextField } from 'component-kit/inputs/TextField';
import { Alert } from 'component-kit/layout/Alert';
import { useTheme } from 'component-kit/themes/useTheme';
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { appConstants } from '@/core/constants/appConstants';
import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import { PageIds } from '@/core/pages/PageIds';
import { isLocationEnabled } from '@/core/permissions/isLocationEnabled';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { toPlainDigits } from '@/core/utils/toPlainDigits';
import { messagingActions } from '@/messaging/state/messagingActions';
import { onAppStateChange } from '@/platform/lifecycle/appState';
import { questionPathAction } from '@/questionpath/state/questionPathAction';
import { beginLogout } from '@/signin/auth0Actions';
import { LoginTemplate } from '@/signin/screens/frame/LoginTemplate';
import { ForceLogoutVehicleItem } from '@/signin/screens/login/ForceLogoutVehicleItem';
import type { LinkedVehicle } from '@/signin/signInTypes';
import { type AuthAction, auth0ActionTypes } from '@/signin/state/authActions';
import { vehicleLinkStates } from '@/signin/state/authStates';
import { storeText } from '@/signin/storeText';
import { LinkErrorDialog } from './LinkErrorDialog';
import { useLinkByCode } from './useLinkByCode';

const shownVehicles = 3;

const { linked, not_linked } = vehicleLinkStates;
const { forceLogout, disabled } = appConstants.settingConstant;

/** The page on which a driver of the older platform links a vehicle: by its code, or one of his previous vehicles. */
export function LinkVehiclePage() {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const { palette } = useTheme().colors;
  const { user, vehicle } = useSelector(({ auth }: RootState) => auth);
  const isTablet = useSelector(({ device }: RootState) => device.deviceType === 'tablet');
  const [code, setCode] = useState('');
  useLinkPageOpening();
  const link = useLinkByCode();
  const linkTyped = () => link.linkCode(code.trim());

  useEffect(() => {
    if (vehicle?.code) setCode(vehicle.code);
  }, [vehicle]);

  const name = user?.name || user?.given_name;
  const busyText = link.isOffline
    ? t('vehicleLinkPage.connection_error', 'Please wait while we establish connection to the server')
    : t('vehicleLinkPage.linking', 'Linking the vehicle...');
  return (
    <LoginTemplate pageId={PageIds.LinkVehicle}>
      <Typography variant="h5">
        {t('vehicleLinkPage.welcome_message', 'Welcome {{name}}', { name })}
      </Typography>
      <Typography style={[styles.help, { color: palette.text.secondary }]}>
        {t('vehicleLinkPage.help_text', 'To continue, enter vehicle code..')}
      </Typography>
      {link.problem === 'notLinked' && (
        <Alert
          type="error"
          message={t(
            'vehicleLinkPage.not_linked',
            'The vehicle is not linked. Check your connection, then try again.',
          )}
          containerStyle={styles.notice}
        />
      )}
      <TextField
        testID="vehicleCode"
        label={t('vehicleLinkPage.vehicle_code_title', 'Vehicle code')}
        placeholder={t('vehicleLinkPage.vehicle_code_title', 'Vehicle code')}
        autoCapitalize="none"
        autoCorrect={false}
        value={code}
        error={link.problem === 'notFound'}
        helperText={t('login.vehicle_code_not_found', 'No vehicle found')}
        onChangeText={(text) => {
          setCode(toPlainDigits(text));
          link.forgetProblem();
        }}
        onSubmitEditing={linkTyped}
        containerStyle={styles.field}
      />
      <Button testID="linkVehicle" size="large" containerStyle={styles.field} onPress={linkTyped}>
        {t('vehicleLinkPage.continue_button_title', 'Continue')}
      </Button>
      <PreviousVehicleList onChoose={link.linkPrevious} />
      {isTablet && (
        <View style={styles.signOut}>
          <Link testID="signOutLink" onClick={() => void dispatch(beginLogout())}>
            {t('vehicleLinkPage.sign_out_button_title', 'Sign out')}
          </Link>
        </View>
      )}
      {/* While the link is under way, the error in the store is still that of an earlier one. */}
      {link.isDialogOpen && (link.isOffline || !link.isBusy) && (
        <LinkErrorDialog
          isOffline={link.isOffline}
          vehicle={link.chosenVehicle}
          onClose={link.closeDialog}
          onAction={link.acceptError}
        />
      )}
      {link.isBusy && <CircularProgress blockUI description={busyText} />}
    </LoginTemplate>
  );
}

/** Resets the state for a new vehicle. Checks the location when the page opens and at each return to the app. */
function useLinkPageOpening(): void {
  const dispatch = useDispatch<AppDispatch>();
  const { getState } = useStore<RootState>();

  const open = useEffectEvent(() => {
    const { vehicleLinkState } = getState().auth;
    // A linked vehicle may still wait for its instruction set. That must go on, and another driver may have taken the
    // vehicle: the main screen then signs this one out.
    if (vehicleLinkState !== linked) {
      if (vehicleLinkState !== not_linked) {
        const payload = { state: not_linked };
        dispatch({ type: auth0ActionTypes.updateLinkVehicleStatus, payload } satisfies AuthAction);
      }
      dispatch(
        questionPathAction('setDbLoadingState', {
          state: questionPathLoadingStates.waitingForVehicleLinking,
        }),
      );
      void storeText(forceLogout, disabled).then(() =>
        dispatch(messagingActions.updateNotificationLoader({})),
      );
    }
    isLocationEnabled();
  });

  useEffect(() => {
    open();
    return onAppStateChange((state) => {
      if (state === 'active') isLocationEnabled();
    });
  }, []);
}

/** The vehicles that were last linked on this phone, the latest first. */
function PreviousVehicleList({ onChoose }: { onChoose: (vehicle: LinkedVehicle) => void }) {
  const t = useTranslate();
  const vehicles = useSelector(({ auth }: RootState) => auth.linkedVehicles);
  if (vehicles.length === 0) return null;
  return (
    <>
      <Divider style={styles.line} />
      <Typography style={styles.heading}>
        {t('vehicleLinkPage.vehicle_list_helper_text', 'Or Select from your previous vehicle')}
      </Typography>
      {vehicles
        .slice(-shownVehicles)
        .reverse()
        .map((vehicle) => (
          <ForceLogoutVehicleItem key={vehicle.id} vehicle={vehicle} onPress={() => onChoose(vehicle)} />
        ))}
    </>
  );
}

const styles = StyleSheet.create({
  help: { marginTop: 4 },
  notice: { marginTop: 16, borderRadius: 4 },
  field: { marginTop: 16 },
  signOut: { alignItems: 'flex-start', marginTop: 24 },
  line: { marginTop: 24 },
  heading: { marginVertical: 16 },
});
