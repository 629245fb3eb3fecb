import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { whenReady } from '@/core/bff/whenReady';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { usePageFocus } from '@/core/pages/usePageFocus';
import { selectIsOffline } from '@/core/store/selectors';
import type { AppDispatch, AppThunk, RootState } from '@/core/store/storeTypes';
import { showAlert } from '@/core/utils/alerts';
import { onAppStateChange } from '@/platform/lifecycle/appState';
import { findCurrentAction, selectDriverId } from '../actionRules';
import { IScheduleNotificationEventType } from '../data/scheduleConstants';
import { actionsOf, ILegStatus, type LegEvent, type ScheduleLeg } from '../data/scheduleRecords';
import { isFeedbackWaiting } from '../data/unreportedSteps';
import { displayNameOf } from '../scheduleTexts';
import type { Refusal } from '../state/ScheduleState';
import { scheduleActions } from '../state/scheduleActions';
import { scheduleActionThunks } from '../state/scheduleActionThunks';

type Request = AppThunk<Promise<void>>;

export const pageSize = 7;
const sort = 'firstExecutionTime ASC';

export const requestFirstPage =
  (isLoading = false): Request =>
  (dispatch, getState) =>
    dispatch(scheduleActionThunks.getLegs(pageSize, 0, selectDriverId(getState()), sort, isLoading));

export const requestNextPage: AppThunk = (dispatch, getState) => {
  const { legs, isLoadingMoreLegs } = getState().schedule;
  const { currentPage, pageCount, nextOffset } = legs.metadata.pagination;
  if (isLoadingMoreLegs || currentPage >= pageCount) return;
  void dispatch(
    scheduleActionThunks.getLegs(pageSize, nextOffset ?? 0, selectDriverId(getState()), sort, false, true),
  );
};

/** What the office says of a trip now would take back the steps that are still on their way to it. */
const isOfficeBehind: AppThunk<Promise<boolean>> = async (dispatch, getState) => {
  const isWaiting = await isFeedbackWaiting().catch(() => false);
  if (isWaiting && getState().bffReducer.hasDueMessages) return true;
  // What is left when the queue has gone out is what the backend fails on.
  await dispatch(scheduleActionThunks.noteUnreportedSteps());
  return false;
};

/** For a request that is made up for by the next visit to the list. */
const unlessOfficeBehind =
  (request: Request): Request =>
  async (dispatch) => {
    if (!(await dispatch(isOfficeBehind))) await dispatch(request);
  };

/** The leg of the waiting event, and after it the first page when that leg alone does not make the list right. */
function requestLegOfEvent(event: LegEvent): Request {
  return async (dispatch, getState) => {
    const { CREATED, UPDATED } = IScheduleNotificationEventType;
    const { tripId = '', legId = '', event: type } = event.detail?.detail ?? {};
    const { legs, isEventOverwritten } = getState().schedule;
    const isNew = type === CREATED && !legs.items.some(({ id }) => id === legId);
    // A push leaves no type of its own, and the leg would be shown with the type of an older event.
    dispatch(scheduleActions.setNotificationEventType(isNew ? CREATED : UPDATED));
    await dispatch(scheduleActionThunks.getLegForNotification(tripId, legId));
    if (isEventOverwritten || getState().schedule.isLoadingLegs) await dispatch(requestFirstPage());
  };
}

const isAllButEnded = (leg: ScheduleLeg) => leg.status === ILegStatus.PENDING && !findCurrentAction(leg);

/** Brings the list up to date when the driver turns to it, or comes back to the app. */
export function useLegRequests(): void {
  const dispatch = useDispatch<AppDispatch>();
  const store = useStore<RootState>();
  const isFocused = usePageFocus();
  const driverId = useSelector(selectDriverId);
  const [isPutOff, setIsPutOff] = useState(false);
  const isDue = useSelector(({ bffReducer }: RootState) => isPutOff && !bffReducer.hasDueMessages);
  const triedEvent = useRef<LegEvent>(null);

  const refresh = useEffectEvent(async () => {
    setIsPutOff(false);
    await whenReady();
    if (await dispatch(isOfficeBehind)) {
      dispatch(scheduleActions.setisLoadingLegs(false));
      dispatch(scheduleActions.setisLoadingMoreLegs(false));
      setIsPutOff(true);
      return;
    }
    const event = store.getState().schedule.notificationPayload;
    if (event && event !== triedEvent.current) {
      triedEvent.current = event;
      return dispatch(requestLegOfEvent(event));
    }
    // A leg that cannot be fetched must not keep the list from the driver.
    if (event) dispatch(scheduleActions.setNotificationPayload(null));
    return dispatch(requestFirstPage());
  });
  useEffect(() => {
    if (isFocused && driverId) void refresh();
  }, [isFocused, driverId]);
  const catchUp = useEffectEvent(() => isFocused && refresh());
  useEffect(() => {
    if (isDue) void catchUp();
  }, [isDue]);
  // Only a new list ends a trip whose last activity is done, and until then it blocks the next one.
  const isOffline = useSelector(selectIsOffline);
  const wasOffline = useRef(isOffline);
  useEffect(() => {
    const isBack = wasOffline.current && !isOffline;
    wasOffline.current = isOffline;
    if (isBack && store.getState().schedule.legs.items.some(isAllButEnded)) void catchUp();
  }, [store, isOffline]);

  useEffect(() => {
    if (!isFocused) return;
    return () => {
      // With a network the next list takes the tags off.
      if (selectIsOffline(store.getState())) dispatch(scheduleActions.updateOfflineLegStatus());
    };
  }, [dispatch, store, isFocused]);

  useEffect(
    () =>
      onAppStateChange((state) => {
        const event = store.getState().schedule.notificationPayload;
        if (state === 'active' && driverId && event)
          void dispatch(unlessOfficeBehind(requestLegOfEvent(event)));
      }),
    [dispatch, store, driverId],
  );
}

/** Tells the driver that a step which he took for done is not, and shows how the office sees his trips. */
export function useRefusals(): void {
  const dispatch = useDispatch<AppDispatch>();
  const refusal = useSelector(({ schedule }: RootState) => schedule.refusal);
  useEffect(() => {
    if (!refusal) return;
    showAlert(dispatch(nameOf(refusal.step)), refusal.text);
    dispatch(scheduleActions.setRefusal());
    dispatch(scheduleActions.setListDue(true));
  }, [dispatch, refusal]);
}

const requestDueList: Request = async (dispatch) => {
  const isBehind = await dispatch(isOfficeBehind);
  dispatch(scheduleActions.setListDue(isBehind));
  if (!isBehind) await dispatch(requestFirstPage());
};

/** Asks for the trips also while the driver looks at one of them. */
export function useDueList(): void {
  const dispatch = useDispatch<AppDispatch>();
  const isDue = useSelector(
    ({ schedule, bffReducer }: RootState) => schedule.isListDue && !bffReducer.hasDueMessages,
  );
  useEffect(() => {
    if (isDue) void dispatch(requestDueList);
  }, [dispatch, isDue]);
}

/** Of the activity, or else of the trip. */
const nameOf =
  ({ legId, instanceId }: Refusal['step']): AppThunk<string> =>
  (_dispatch, getState) => {
    const leg = getState().schedule.legs.items.find(({ id }) => id === legId);
    const action = actionsOf(leg?.missions).find((one) => one.instanceId === instanceId);
    return (action ? displayNameOf(action) : leg?.name) ?? '';
  };

/** The office names trips and activities in the driver's language, so they are read again when that changes. */
export function ScheduleLoader(): null {
  const dispatch = useDispatch<AppDispatch>();
  const driverId = useSelector(selectDriverId);
  const language = useSelector((state: RootState) => state.language.language);
  const loadedFor = useRef(`${driverId} ${language}`);
  useEffect(() => {
    const wanted = `${driverId} ${language}`;
    if (loadedFor.current === wanted) return;
    loadedFor.current = wanted;
    if (!driverId) return;
    logger.info(LogFeatures.SCHEDULE, 'ScheduleLoader | driver and language: ', wanted);
    void dispatch(unlessOfficeBehind(requestFirstPage()));
  }, [dispatch, driverId, language]);
  return null;
}
