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

/** Tells the driver how long the vehicle stays. */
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

/** What the driver of a vehicle can answer to somebody who asks for it. */
export function useSignOutChoice() {
  const dispatch = useDispatch<AppDispatch>();
  const signOut = (status: VehicleAccessStatus) => () => {
    dispatch(automaticAuthenticationActions.updateVehicleAccessStatus(status));
    void dispatch(beginLogout());
  };
  return {
    approve: signOut(AutomaticSignoutConstants.ApprovalByCurrentDriver),
    /** A driver who gives no answer lets the vehicle go. */
    endOfTime: signOut(AutomaticSignoutConstants.ApprovalAfterTimeout),
    deny() {
      dispatch(settingActions.setVehicle(undefined));
      dispatch(automaticAuthenticationActions.updateIsVehicleUsed(false));
      dispatch(automaticAuthenticationActions.updateVehicleAccessStatus());
    },
  };
}
