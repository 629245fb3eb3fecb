import { Button } from 'component-kit/basics/Button';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useDispatch, useSelector } from 'react-redux';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { automaticAuthenticationActions } from '@/signin/state/automaticAuthenticationActions';
import { linkVehicleActions } from '@/vehiclelink/state/linkVehicleActions';
import { noteVehicleChoice } from '@/vehiclelink/vehicleChoice';
import { vehicleLinkMessageTypes } from '@/vehiclelink/vehicleLinkMessageTypes';
import { vehicleLinkStateSender } from '@/vehiclelink/vehicleLinkStateSender';
import { HandOverCountdown, HandOverPage } from './HandOverCountdown';

/** Shown while the driver waits for a vehicle that another driver still uses. */
export function AutomaticSigninPage() {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const driverId = useSelector(({ auth }: RootState) => auth.driverId);
  const vehicle = useSelector(
    ({ automaticAuthenticationReducer }: RootState) =>
      automaticAuthenticationReducer.automaticLinkVehicleData,
  );

  const link = () => {
    if (!vehicle) return;
    dispatch(linkVehicleActions.updateLoaderState(true));
    const { organizationId, assetId } = vehicle;
    const context = { vehicleData: vehicle, organizationId, assetId, driverId };
    // The sender logs a failure and hides the loader.
    noteVehicleChoice(vehicleLinkStateSender(vehicleLinkMessageTypes.linkQilVehicle, context));
  };
  const cancel = () => {
    dispatch(automaticAuthenticationActions.updateIsVehicleUsed(false));
    dispatch(automaticAuthenticationActions.updateVehicleAccessStatus());
  };
  return (
    <HandOverPage
      title={t('automaticSignin.appBarText', 'Automatic sign in')}
      buttons={
        <Button testID="cancelSignin" variant="outlined" onPress={cancel}>
          {t('automaticSignin.cancelSignin', 'Cancel sign in')}
        </Button>
      }
    >
      <HandOverCountdown
        description={t(
          'automaticSignin.description',
          'You will be automatically signed in once the timer is over.',
        )}
        licensePlate={vehicle?.licensePlate}
        vehicleDescription={t(
          'automaticSignin.vehicleDescription',
          'Please wait for a few seconds. The previously assigned user has been informed.',
        )}
        onComplete={link}
      />
    </HandOverPage>
  );
}
