import { store } from '../../store/store';
import { linkVehicleActions } from '../../vehiclelink/state/linkVehicleActions';
import type { DriverLinkEvent } from '../../vehiclelink/vehicleLinkTypes';

/** Remembers the event as the one that was applied last, and as the newest one. */
export function updateDriverStatus(record: DriverLinkEvent, alsoRecent = true): void {
  store.dispatch(linkVehicleActions.setLastDriverStatus(record));
  if (alsoRecent) store.dispatch(linkVehicleActions.setRecentDriverStatus(record));
}
