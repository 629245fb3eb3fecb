import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { PageIds } from '@/core/pages/PageIds';
import { store } from '@/core/store/store';
import { currentAppState } from '@/platform/lifecycle/appState';
import { IScheduleNotificationEventType } from './data/scheduleConstants';
import { inOneForm, type LegEvent } from './data/scheduleRecords';
import { scheduleActions } from './state/scheduleActions';
import { isKnownToBeGone, requestChanges, requestTrips, withdrawLeg } from './state/tripRequests';

const { CREATED, UPDATED, DELETED } = IScheduleNotificationEventType;

/**
 * Applies the event of a leg, which comes as a push or over the event feed. The event waits in the state until the leg
 * is fetched: at once while the list of trips is on view, otherwise by the page that needs it (`legRequests`).
 */
export function updateLeg(sentEvent: LegEvent): void {
  logger.info(LogFeatures.PUSH_NOTIFICATION, 'updateLeg | payload ', sentEvent);
  const legEvent = inOneForm(sentEvent);
  const { auth, company, mainNavigation } = store.getState();
  const driverId = legEvent.detail?.detailHeader?.driverId;
  if (!driverId || driverId !== auth.driverId) return;
  if (company.selectedCompany.setScheduledTripAccess !== 'Available') return;
  const { event, tripId, legId, changes } = legEvent.detail?.detail ?? {};
  if (!legId) return;

  const isOnView = mainNavigation.visiblePageId === PageIds.Schedule && currentAppState() === 'active';
  if (event === DELETED) {
    store.dispatch(withdrawLeg(legId));
    // The trips behind it have moved up. And a late push may speak of a trip that the office has planned again since.
    if (isOnView) void store.dispatch(requestTrips());
    return;
  }
  if ((event !== CREATED && event !== UPDATED) || !tripId) return;
  store.dispatch(scheduleActions.setNotificationPayload(legEvent));
  if (isOnView) void store.dispatch(requestChanges);
  // Its event may come twice. If the trip is his again, the new list shows it.
  const isOldNews = isOnView && event === UPDATED && isKnownToBeGone(legId, store.getState());
  // The system has shown the push itself, so no popup follows.
  if (legEvent.notification !== false || isOldNews) return;
  store.dispatch(scheduleActions.setNotificationEventType(event));
  const isOnlyRelease = event === UPDATED && /^updated:canexecute(:|$)/i.test(changes?.[0] ?? '');
  if (!isOnlyRelease) store.dispatch(scheduleActions.setShowNotificationPopup(true));
}
