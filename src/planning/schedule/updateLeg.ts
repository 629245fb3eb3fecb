import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { PageIds } from '@/core/pages/PageIds';
import { store } from '@/core/store/store';
import { currentAppState } from '@/platform/lifecycle/appState';
import { IScheduleNotificationEventType } from './data/scheduleConstants';
import type { LegEvent } from './data/scheduleRecords';
import { scheduleActions } from './state/scheduleActions';
import { requestFirstPage, requestLegOfEvent, withdrawLeg } from './state/tripRequests';

const { CREATED, UPDATED, DELETED } = IScheduleNotificationEventType;

/**
 * Applies the event of a leg, which comes as a push or over the event feed. The event waits in the state until the leg
 * is fetched: at once while the list of trips is on view, otherwise by the page that needs it (`legRequests`).
 */
export function updateLeg(legEvent: LegEvent): void {
  logger.info(LogFeatures.PUSH_NOTIFICATION, 'updateLeg | payload ', legEvent);
  const { auth, company, mainNavigation, schedule } = store.getState();
  const driverId = legEvent.detail?.detailHeader?.driverId;
  if (!driverId || driverId !== auth.driverId) return;
  if (company.selectedCompany.setScheduledTripAccess !== 'Available') return;
  const { event, tripId, legId, changes } = legEvent.detail?.detail ?? {};
  if (!legId) return;

  const isOnView = mainNavigation.visiblePageId === PageIds.Schedule && currentAppState() === 'active';
  if (event === DELETED) {
    const isListed = schedule.legs.items.some(({ id }) => id === legId);
    store.dispatch(withdrawLeg(legId));
    // Nobody knows whether the list still counts it.
    if (isOnView && !isListed) void store.dispatch(requestFirstPage());
    return;
  }
  if ((event !== CREATED && event !== UPDATED) || !tripId) return;
  store.dispatch(scheduleActions.setNotificationPayload(legEvent));
  if (isOnView) void store.dispatch(requestLegOfEvent(legEvent));
  // The system has shown the push itself, so no popup follows.
  if (legEvent.notification !== false) return;
  store.dispatch(scheduleActions.setNotificationEventType(event));
  const isOnlyRelease = event === UPDATED && /^updated:canexecute(:|$)/i.test(changes?.[0] ?? '');
  if (!isOnlyRelease) store.dispatch(scheduleActions.setShowNotificationPopup(true));
}
