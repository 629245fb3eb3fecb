import { useEffect, useEffectEvent } from 'react';
import { useDispatch, useStore } from 'react-redux';
import { onAppStateChange } from '../../../platform/appState';
import { appConstants } from '../../constants/appConstants';
import { featureDuties } from '../../featureDuties';
import { isLocationEnabled } from '../../permissions/isLocationEnabled';
import type { AuthAction } from '../../signin/state/AuthAction';
import { auth0ActionTypes } from '../../signin/state/auth0ActionTypes';
import { vehicleLinkStates } from '../../signin/state/vehicleLinkStates';
import { storeText } from '../../signin/storeText';
import type { AppDispatch } from '../../store/AppStore';
import type { RootState } from '../../store/RootState';

const { linked, not_linked } = vehicleLinkStates;
const { forceLogout, disabled } = appConstants.settingConstant;

/** Makes everything ready for a new vehicle, and looks after the location while the driver is here. */
export function useLinkPageOpening(): void {
  const dispatch = useDispatch<AppDispatch>();
  const { getState } = useStore<RootState>();

  const open = useEffectEvent(() => {
    const { vehicleLinkState } = getState().auth;
    // A linked vehicle still gets its instruction set: that wait must not begin anew.
    if (vehicleLinkState !== linked) {
      if (vehicleLinkState !== not_linked) {
        const payload = { state: not_linked };
        dispatch({ type: auth0ActionTypes.updateLinkVehicleStatus, payload } satisfies AuthAction);
      }
      if (featureDuties.awaitInstructionSet) dispatch(featureDuties.awaitInstructionSet());
    }
    isLocationEnabled();
    void storeText(forceLogout, disabled).then(() => featureDuties.updateNotificationLoader?.({}));
  });

  useEffect(() => {
    open();
    return onAppStateChange((state) => {
      if (state === 'active') isLocationEnabled();
    });
  }, []);
}
