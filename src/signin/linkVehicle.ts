import { duties } from '@/core/duties';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppThunk } from '@/core/store/storeTypes';
import type { AuthAction } from './state/authActions';
import { auth0ActionTypes } from './state/authActions';
import { authenticationStates, vehicleLinkStates } from './state/authStates';

const linkStatus = (payload: Extract<AuthAction, { type: 'SET_LINK_STATUS' }>['payload']) =>
  ({ type: auth0ActionTypes.updateLinkVehicleStatus, payload }) satisfies AuthAction;

/** Links a vehicle of the older platform by its code. Resolves when the answer is in `vehicleLinkState`. */
export const linkVehicle =
  (vehicleCode: string): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { loggedInState, vehicle, vehicleLinkState } = getState().auth;
    logger.info(
      LogFeatures.LOGIN,
      `Auth0Actions | linkVehicle | code: ${vehicleCode}, loggedInState: ${loggedInState}`,
    );
    // A driver who corrects the code has left the first vehicle: late answers about it do not concern him, and his
    // shift begins with the next link.
    if (vehicle || vehicleLinkState !== vehicleLinkStates.not_linked) {
      dispatch({ type: auth0ActionTypes.unlinkVehicle } satisfies AuthAction);
    }
    if (loggedInState !== authenticationStates.log_in_success) return;
    const { vehicleLinkStateSender, startTracking } = duties();
    const sending = vehicleLinkStateSender('LINK_VEHICLE', { code: vehicleCode });
    startTracking();
    try {
      await sending;
    } catch {
      // The error has no message: one with a message means that the vehicle does not exist any more, and takes it off
      // the list.
      dispatch(linkStatus({ state: vehicleLinkStates.linkingError, error: {} }));
    }
  };
