/*
 * Applies a driver's status answer to the store. Nothing happens while the older platform is
 * selected, and an answer without a link method signs the driver out if a vehicle is selected.
 * Otherwise the vehicle is taken over or left, or the in-progress alert is set to an empty object,
 * and after that come the platform and the sign-in loader. The branches rely on state read at the
 * start, but `takeOver` reads it again after its own wait.
 */
import { appConstants } from '@/core/constants/appConstants';
import { platformOf } from '@/core/store/driverPlatform';
import { store } from '@/core/store/store';
import { isQuillonOnlyDriver } from '@/signin/driverAccess';
import { logout } from '@/signin/signout/logout';
import type { AuthAction } from '@/signin/state/authActions';
import { auth0ActionTypes, updateForceLogoutVisible } from '@/signin/state/authActions';
import { updateSelectedAppVersion } from '@/signin/updateSelectedAppVersion';
import {
  handlingEventsBasedOnTimestamp,
  leaveVehicle,
} from '@/vehiclelink/events/handlingEventsBasedOnTimestamp';
import { handleAssetDetailResponse } from './handleAssetDetailResponse';
import { linkVehicleActions } from './state/linkVehicleActions';
import type { DriverStatusAnswer, VehicleLinkContexts } from './vehicleLinkTypes';

const { linkType, versions } = appConstants;
/**
 * 'default' is a non-empty text, so it passes the `!answer.linkMethod` test below: it leads to
 * `leaveVehicle`, whereas a missing method leads to a sign-out.
 */
const linkMethods = { tacho: 'tacho', none: 'default' };

/** Applies the driver's status on the fleet platform: selects the vehicle, and decides on which platform he works. */
export async function vehicleLinkHelper(
  answer: DriverStatusAnswer,
  context?: VehicleLinkContexts['GET_DRIVER_STATUS'],
): Promise<void> {
  const { auth, linkVehicleReducer, setting } = store.getState();
  const { user } = auth;
  // The driver has chosen the older platform meanwhile.
  if (platformOf(auth.selectedAppVersion) === 'older') return;
  if (!answer.linkMethod && linkVehicleReducer.selectedVehicle) {
    // Another driver has taken the vehicle.
    if (!setting.isTachoInserted) store.dispatch(updateForceLogoutVisible(true));
    await store.dispatch(logout(true));
    return;
  }
  const isLinked = !!answer.linkMethod && answer.linkMethod !== linkMethods.none;
  if (isLinked) await takeOver(answer, !!context?.validOldEvent);
  else if (linkVehicleReducer.selectedVehicle) leaveVehicle();
  else store.dispatch(linkVehicleActions.setInProgressAlert({}));

  const isFleetDriver = isQuillonOnlyDriver(user);
  if (isLinked || isFleetDriver) store.dispatch(updateSelectedAppVersion(versions.v2, user));
  if (!isFleetDriver) {
    store.dispatch({ type: auth0ActionTypes.setAuthenticationLoader, payload: false } satisfies AuthAction);
  }
}

async function takeOver(answer: DriverStatusAnswer, isReplay: boolean): Promise<void> {
  const { assetDetail, assignmentId, linkMethod, timeStamp } = answer;
  if (!assetDetail?.assetId) return;
  const isTachoLinked = linkMethod === linkMethods.tacho;
  if (!isReplay) {
    await handlingEventsBasedOnTimestamp({
      assignmentId,
      linkEvent: {
        method: isTachoLinked ? linkType.tacho : linkType.mobile,
        obcTime: timeStamp,
        serverTime: timeStamp,
      },
      hasAssetDetails: true,
      assetId: assetDetail.assetId,
    });
  }
  // Read afresh, because the state may have changed during the wait above.
  const { linkVehicleReducer, setting } = store.getState();
  // Both '' and null count as holding no vehicle, and then the details are applied in any case.
  // With a-1 held and a-1 in the answer, they are applied only if the link by card differs from
  // `isTachoInserted`.
  const held = linkVehicleReducer.selectedVehicle;
  // For an unchanged vehicle, pages with its data must not load again.
  if (held && held.assetId === assetDetail.assetId && setting.isTachoInserted === isTachoLinked) return;
  handleAssetDetailResponse(assetDetail, { isTachoLinked });
}
