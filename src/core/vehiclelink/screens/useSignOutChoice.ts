import { useDispatch } from 'react-redux';
import { settingActions } from '../../device/state/settingActions';
import { beginLogout } from '../../signin/auth0Actions';
import { AutomaticSignoutConstants, type VehicleAccessStatus } from '../../signin/state/accessStatuses';
import { automaticAuthenticationActions } from '../../signin/state/automaticAuthenticationActions';
import type { AppDispatch } from '../../store/AppStore';

/** What the driver of a vehicle can answer to somebody who asks for it. */
export function useSignOutChoice() {
  const dispatch = useDispatch<AppDispatch>();
  const signOut = (status: VehicleAccessStatus) => () => {
    dispatch(automaticAuthenticationActions.updateVehicleAccessStatus(status));
    void dispatch(beginLogout());
  };
  return {
    approve: signOut(AutomaticSignoutConstants.ApprovalByCurrentDriver),
    /** No answer lets the vehicle go. */
    endOfTime: signOut(AutomaticSignoutConstants.ApprovalAfterTimeout),
    deny() {
      dispatch(settingActions.setVehicle(undefined));
      dispatch(automaticAuthenticationActions.updateIsVehicleUsed(false));
      dispatch(automaticAuthenticationActions.updateVehicleAccessStatus());
    },
  };
}
