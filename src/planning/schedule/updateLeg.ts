import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { PageIds } from '@/core/pages/PageIds';
import { store } from '@/core/store/store';
import { lastWords } from './data/lastWords';
import { IScheduleNotificationEventType } from './data/scheduleConstants';
import type { LegEvent } from './data/scheduleRecords';
import { scheduleActions } from './state/scheduleActions';
import { requestLeg } from './state/tripRequests';

const { CREATED, UPDATED, DELETED } = IScheduleNotificationEventType;

/**
 * Applies the event of a leg, which comes as a push or over the event feed. The leg itself is fetched only while the
 * list of trips is on view and the office can be reached. Otherwise the event waits in the state as
 * `notificationPayload`, and the list fetches the leg when the driver next opens it (`useLegRequests`).
 */
export function updateLeg(legEvent: LegEvent): void {
  logger.info(LogFeatures.PUSH_NOTIFICATION, 'updateLeg | payload ', legEvent);
  const { auth, company, mainNavigation, schedule } = store.getState();
  const driverId = legEvent.detail?.detailHeader?.driverId;
  if (!driverId || driverId !== auth.driverId) return;
  if (company.selectedCompany.setScheduledTripAccess !== 'Available') return;
  const { event, tripId, legId, changes } = legEvent.detail?.detail ?? {};
  if (!legId) return;

  if (event === DELETED) {
    store.dispatch(scheduleActions.setShowNotificationPopup(true));
    store.dispatch(scheduleActions.setNotificationEventType(DELETED));
    store.dispatch(scheduleActions.removeLegFromList(legId));
    lastWords.outdate(legId);
    // If an earlier event of this leg were still waiting, the list would ask for a leg that is gone.
    if (schedule.notificationPayload?.detail?.detail?.legId === legId) {
      store.dispatch(scheduleActions.setNotificationPayload(null));
    }
    return;
  }
  if ((event !== CREATED && event !== UPDATED) || !tripId) return;
  if (legEvent.notification !== false) {
    store.dispatch(scheduleActions.setNotificationPayload(legEvent));
    return;
  }
  store.dispatch(scheduleActions.setNotificationEventType(event));
  if (mainNavigation.visiblePageId === PageIds.Schedule) {
    void store.dispatch(requestLeg(tripId, legId)).then((isReached) => {
      const isStillHere = store.getState().auth.driverId === driverId;
      if (!isReached && isStillHere) store.dispatch(scheduleActions.setNotificationPayload(legEvent));
    });
  } else {
    store.dispatch(scheduleActions.setNotificationPayload(legEvent));
  }
  const isOnlyRelease = event === UPDATED && /^updated:canexecute(:|$)/i.test(changes?.[0] ?? '');
  if (!isOnlyRelease) store.dispatch(scheduleActions.setShowNotificationPopup(true));
}
