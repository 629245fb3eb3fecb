import { CircularProgress } from 'component-kit/indicators/CircularProgress';
import { useSyncExternalStore } from 'react';
import { TrackingModule } from './TrackingModule';

/**
 * Covers the screen while the positions of the last drive are awaited, before an activity or the end of the shift: the
 * driver must see that his tap counts, and not tap again.
 */
export function VehicleLook() {
  const isLooking = useSyncExternalStore(TrackingModule.onLook, TrackingModule.isLooking);
  return isLooking && <CircularProgress blockUI />;
}
