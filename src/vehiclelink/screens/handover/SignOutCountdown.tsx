import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useDispatch, useSelector } from 'react-redux';
import { settingActions } from '@/core/device/state/settingActions';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { beginLogout } from '@/signin/auth0Actions';
import {
  AutomaticSignoutConstants,
  automaticAuthenticationActions,
  type VehicleAccessStatus,
} from '@/signin/state/automaticAuthenticationActions';
import { HandOverCountdown } from './HandOverCountdown';

/** Shows the driver how long he still has the vehicle. */
export function SignOutCountdown({ onComplete }: { onComplete: () => void }) {
  const t = useTranslate();
  const vehicle = useSelector(({ linkVehicleReducer }: RootState) => linkVehicleReducer.selectedVehicle);
  return (
    <HandOverCountdown
      description={t(
        'automaticSignout.description',
        'You will be automatically signed out once the timer is over.',
      )}
      licensePlate={vehicle ? vehicle.licensePlate : undefined}
      vehicleDescription={t(
        'automaticSignout.vehicleDescription',
        'Another driver asks for this vehicle. Deny if you still need it.',
      )}
      onComplete={onComplete}
    />
  );
}

/** The driver's answers to another driver who asks for his vehicle. */
export function useSignOutChoice() {
  const dispatch = useDispatch<AppDispatch>();
  const signOut = (status: VehicleAccessStatus) => () => {
    dispatch(automaticAuthenticationActions.updateVehicleAccessStatus(status));
    void dispatch(beginLogout());
  };
  return {
    approve: signOut(AutomaticSignoutConstants.ApprovalByCurrentDriver),
    /** Without an answer the driver leaves the vehicle. */
    endOfTime: signOut(AutomaticSignoutConstants.ApprovalAfterTimeout),
    deny() {
      dispatch(settingActions.setVehicle(undefined));
      dispatch(automaticAuthenticationActions.updateIsVehicleUsed(false));
      dispatch(automaticAuthenticationActions.updateVehicleAccessStatus());
    },
  };
}
