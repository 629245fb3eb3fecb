import { activityActionsV2 } from '@/activities/state/activityActionsV2';
import { settingActions } from '@/core/device/state/settingActions';
import { store } from '@/core/store/store';
import { automaticAuthenticationActions } from '@/signin/state/automaticAuthenticationActions';
import { linkVehicleActions } from './state/linkVehicleActions';
import type { Asset } from './vehicleLinkTypes';

/** Selects the vehicle as the one that the driver works with. */
export function handleAssetDetailResponse(
  assetDetail: Asset,
  { isTachoLinked = false }: { isTachoLinked?: boolean } = {},
): void {
  const { linkVehicleReducer, automaticAuthenticationReducer } = store.getState();
  const previous = linkVehicleReducer.selectedVehicle;
  let vehicle = assetDetail;
  if (assetDetail.assetId && isTachoLinked && previous) {
    const isSame = assetDetail.assetId === previous.assetId;
    vehicle = { ...assetDetail, isReAssigned: isSame ? !!previous.isReAssigned : true };
  }
  store.dispatch(settingActions.setTachoInserted(isTachoLinked));
  store.dispatch(activityActionsV2.setDataSyncing(true));
  store.dispatch(linkVehicleActions.updateVehicleData(vehicle));
  store.dispatch(settingActions.skipVehicle(false));
  if (automaticAuthenticationReducer.isVehicleUsed) {
    // The driver has got the vehicle that he waited for, so the page with the count-down closes.
    store.dispatch(automaticAuthenticationActions.updateIsVehicleUsed(false));
    store.dispatch(automaticAuthenticationActions.updateVehicleAccessStatus());
  }
}
