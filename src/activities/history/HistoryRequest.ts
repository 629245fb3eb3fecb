import { store } from '../../core/store/store';

/** What a request for the history carries along and the handling of its answer gets back. */
export interface HistoryRequest {
  /** Only the stretch from `from` on is new. */
  isPartialUpdate: boolean;
  from: Date;
  until: Date;
}

const askedFor = new WeakMap<object, readonly unknown[]>();

/** Keeps in mind for whom and for which period it is. */
export function noteRequest(request: HistoryRequest): void {
  askedFor.set(request, currentPeriod());
}

/** The driver has signed out or chosen another period meanwhile: nobody waits for the answer any more. */
export function isOutdated(request: unknown): boolean {
  const asked = typeof request === 'object' && request !== null ? askedFor.get(request) : undefined;
  return asked !== undefined && currentPeriod().some((part, index) => part !== asked[index]);
}

function currentPeriod(): readonly unknown[] {
  const { activities, auth } = store.getState();
  return [auth.driverId, activities.filterIndex, activities.filterCustomRange];
}
