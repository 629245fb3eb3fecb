import { questionPathLoadingStates } from '../core/constants/questionPathLoadingStates';
import { type PageName, PageNames } from '../core/pages/PageNames';
import type { VehicleLinkState } from '../core/signin/signInTypes';
import { vehicleLinkStates } from '../core/signin/state/vehicleLinkStates';
import { platformKind } from '../platform/platformKind';

const { linked, unlinking } = vehicleLinkStates;
const { waitingForVehicleLinking, loading } = questionPathLoadingStates;

/** The screen of a driver of the older platform: first the permissions, then the vehicle, then the work. */
export function getStackScreenId(
  vehicleLinkState: VehicleLinkState,
  loadingState: questionPathLoadingStates | undefined,
  loadISManually: boolean,
  permissionDenied: boolean,
  permissionLocationAlways: boolean,
): PageName {
  const needsLocationAlways = platformKind() === 'ios';
  if (permissionDenied || (needsLocationAlways && !permissionLocationAlways)) return PageNames.AppPermissions;
  const hasVehicle = vehicleLinkState === linked || vehicleLinkState === unlinking;
  if (!loadISManually && !hasVehicle) return PageNames.LinkVehicle;
  if (loadingState === waitingForVehicleLinking || loadingState === loading) return PageNames.LinkVehicle;
  return PageNames.Main;
}
