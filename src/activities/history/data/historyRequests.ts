import { store } from '@/core/store/store';
import type { HistoryRequest } from '../ActivityTrip';

const askedFor = new WeakMap<object, readonly unknown[]>();

/** Notes for which driver and which period the request is made. */
export function noteRequest(request: HistoryRequest): void {
  askedFor.set(request, currentPeriod());
}

/**
 * Whether the driver has signed out or chosen another period since the request, so that its answer no longer counts.
 */
export function isOutdated(request: unknown): boolean {
  const asked = typeof request === 'object' && request !== null ? askedFor.get(request) : undefined;
  return asked !== undefined && currentPeriod().some((part, index) => part !== asked[index]);
}

function currentPeriod(): readonly unknown[] {
  const { activities, auth } = store.getState();
  return [auth.driverId, activities.filterIndex, activities.filterCustomRange];
}
