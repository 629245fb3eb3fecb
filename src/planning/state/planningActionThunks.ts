import { type Action, PlanningLevelType } from 'questionpath';
import type { DbHelper } from '@/core/database/DbHelper';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppDispatch, AppThunk } from '@/core/store/storeTypes';
import { takeTurns } from '@/core/utils/promises';
import { initPlanningDb } from '@/planningstore/database/planningDatabase';
import type { NewPlanningItem } from '@/planningstore/NewPlanningItem';
import { PlanningLevels } from '@/planningstore/PlanningLevels';
import { PlanningStatus } from '@/planningstore/PlanningStatus';
import { isClosedByOffice, isPlaceInProgress } from '@/planningstore/planningStatusPredicates';
import { entryDataActions } from '@/questionpath/actions/entryDataActions';
import { setScanActions } from '@/questionpath/actions/setScanActions';
import { getActionTypeName } from '@/questionpath/state/QuestionPathState';
import type { PlanningRequestItem } from '../data/getPlanningRequest';
import type {
  PlanningDeleteMessage,
  PlanningInsertMessage,
  PlanningUpdateMessage,
  SentPlanningItem,
} from '../data/PlanningMessage';
import { planningMessageTypes } from '../data/PlanningMessage';
import { planningDbHelper } from '../data/planningDbHelper';
import { planningSender, readUnheardSteps } from '../data/planningSender';
import { processCancelPlanningMessage } from '../data/processPlanningMessages';
import { completeCopy, noteStep, recallSteps, settle } from './ownSteps';
import { planningActions, planningActionTypes as types } from './planningActions';

/** A planned trip or place. Workflows know only its id. */
type PlannedItem = PlanningRequestItem & { PlanningId?: number };

const {
  requestSyncPlanning,
  startTrips,
  stopTrips,
  startPlaces,
  stopPlaces,
  startConsultation,
  discardActivity,
} = planningMessageTypes;

/** The driver's own products have this order, since 0 and 2^32 - 1 stand for "no order". */
const orderOfAddedProduct = -1;
const flagsOfAddedProduct = 18;

const logInfo = (...parts: unknown[]) => logger.info(LogFeatures.PLANNING, ...parts);
const logError = (...parts: unknown[]) => logger.error(LogFeatures.PLANNING, ...parts);

/**
 * Changes of the stored planning take turns, each together with the reading after it. Otherwise an item that is
 * withdrawn while it is being written would come back.
 */
const inPlanningTurn = takeTurns();

/** Runs the change in its turn, and logs a failure. Does nothing if the planning cannot be opened. */
function changePlanning(name: string, change: (db: DbHelper) => Promise<void>): Promise<void> {
  return inPlanningTurn(async () => {
    const db = await getPlanningDb();
    if (!db) return;
    try {
      await change(db);
    } catch (error) {
      logError(`PlanningActions | ${name} | failed`, error);
    }
  });
}

const logSuccess = (name: string) => logInfo(`PlanningActions | ${name} | success`);

/**
 * Steps of the driver that are on the screen, but not stored yet. A planning that was read before they are stored would
 * take them back on the screen. So it is shown only with the last of them.
 */
const waitingSteps = new Set<object>();
let isShowPutOff = false;

async function showPlanning(
  db: DbHelper,
  dispatch: AppDispatch,
  messages: readonly PlanningInsertMessage[] = [],
): Promise<void> {
  const plannedData = await planningDbHelper.processPlanningDataDb(db, messages);
  isShowPutOff = waitingSteps.size > 0;
  if (isShowPutOff) return;
  logSuccess('setPlanningData');
  dispatch({ type: types.setPlanningData, payload: { plannedData } });
}

export function getPlanningDb(): Promise<DbHelper | undefined> {
  return initPlanningDb();
}

/** Stores and reports the changes of the planning, those of the office and those of the driver. */
export const planningActionThunks = {
  getPlanningDb,

  initPlanningDb: (): AppThunk<Promise<void>> => async (dispatch, getState) => {
    await changePlanning('initPlanningDb', async () => {
      const recalled = recallSteps(await readUnheardSteps());
      if (getState().planning.ownSteps.length === 0) dispatch(planningActions.setOwnSteps(recalled));
    });
    dispatch({ type: types.initPlanningDb, payload: { db: await getPlanningDb() } });
  },

  /** Stores the office's messages and shows the planning. Without messages, shows the stored planning. */
  setPlanningData:
    (messages: readonly PlanningInsertMessage[]): AppThunk<Promise<void>> =>
    (dispatch, getState) =>
      changePlanning('setPlanningData', async (db) => {
        if (messages.length === 0) return showPlanning(db, dispatch);
        const unheard = await readUnheardSteps();
        const [copy, steps] = completeCopy(messages, getState().planning.ownSteps, unheard);
        dispatch(planningActions.setOwnSteps(steps));
        await showPlanning(db, dispatch, copy);
      }),

  updatePlanning:
    (messages: readonly PlanningUpdateMessage[]): AppThunk<Promise<void>> =>
    (dispatch) =>
      changePlanning('updatePlanning', async (db) => {
        await planningDbHelper.updatePlanningDataInDB(db, messages);
        logSuccess('updatePlanning');
        await showPlanning(db, dispatch);
      }),

  cancelPlanning:
    (messages: readonly PlanningDeleteMessage[]): AppThunk<Promise<void>> =>
    (dispatch) =>
      changePlanning('cancelPlanning', async (db) => {
        await planningDbHelper.cancelPlanningInDB(db, processCancelPlanningMessage(messages));
        logSuccess('cancelPlanning');
        await showPlanning(db, dispatch);
      }),

  /** Asks the office for the planning, which then comes over the vehicle's real-time channel. */
  syncPlanningData: (): AppThunk<Promise<void>> => async (_dispatch, getState) => {
    const { vehicle } = getState().auth;
    if (!vehicle) return;
    try {
      await planningSender(requestSyncPlanning, { vehicleId: vehicle.vehicleId ?? vehicle.id });
      logSuccess('syncPlanningData');
    } catch (error) {
      logError('PlanningActions | syncPlanningData | failed', error);
    }
  },

  /** Asks for a new copy: only that can tell whether the office has taken a step back. */
  settleDoubts: (): AppThunk<Promise<void>> => async (dispatch, getState) => {
    if ((await readUnheardSteps()).length > 0) return;
    dispatch(planningActions.setOwnSteps(settle(getState().planning.ownSteps)));
    await dispatch(planningActionThunks.syncPlanningData());
  },

  clearPlanningData: (): AppThunk<Promise<void>> => (dispatch) =>
    changePlanning('clearPlanningData', async (db) => {
      await planningDbHelper.deleteAllPlanData(db);
      logSuccess('clearPlanningData');
      dispatch(planningActions.clearPlanningState());
    }),

  /** Stores the status on this device only. */
  updatePlanningStatus:
    (
      level: PlanningLevels,
      planningId: number,
      currentStatus: PlanningStatus | undefined,
      newStatus: PlanningStatus,
      parentTripId?: number,
      isPlacesOfTrips?: boolean,
    ): AppThunk<Promise<void>> =>
    (dispatch) => {
      dispatch(noteStep(level, planningId, currentStatus, newStatus));
      const step = {};
      waitingSteps.add(step);
      return changePlanning('updatePlanningStatus', async (db) => {
        waitingSteps.delete(step);
        await planningDbHelper.updatePlanningStatusInDB(db, level, planningId, currentStatus, newStatus);
        logSuccess('updatePlanningStatus');
        dispatch(
          planningActions.updatePlanningStatus(level, planningId, newStatus, parentTripId, isPlacesOfTrips),
        );
        if (isShowPutOff) await showPlanning(db, dispatch);
      }).finally(() => waitingSteps.delete(step));
    },

  startTrips:
    (trip: PlannedItem, onDone: () => void, onFailed: () => void): AppThunk<Promise<void>> =>
    () =>
      reportTrip(startTrips, trip, true, onDone, onFailed),

  stopTrips:
    (trip: PlannedItem, onDone: () => void, onFailed: () => void): AppThunk<Promise<void>> =>
    (_dispatch, getState) => {
      const planned = getState().planning.planningData?.trips?.find(
        ({ PlanningId }) => PlanningId === trip.PlanningId,
      );
      return reportTrip(stopTrips, { ...planned, ...trip }, false, onDone, onFailed);
    },

  /** Starts the place. The workflow opens while the reports are on their way: with a weak signal that takes minutes. */
  startPlaces:
    (
      place: PlannedItem,
      action: Action,
      isPlacesOfTrips: boolean,
      onDone: () => void,
      onFailed: () => void,
    ): AppThunk =>
    (dispatch, getState) => {
      dispatch({ type: types.setPlacesOfTripsFlag, payload: { isPlacesOfTrips } });
      const time = getState().questionPath[getActionTypeName(action.actionType)].currentActionTime;
      void report(startPlaces, place, onFailed);
      void report(startConsultation, place, ignore, true, action, time);
      onDone();
    },

  stopPlaces: reportPlace(stopPlaces),

  /**
   * The driver has turned to other work. A place that he has begun stays so, and so does one that is finished or was
   * never begun.
   */
  stopPlanningActivities:
    (
      place: PlannedItem,
      isPlacesOfTrips: boolean,
      onDone: () => void,
      onFailed: () => void,
    ): AppThunk<Promise<void>> =>
    (dispatch, getState) => {
      const { placeId, placesOfTripsId } = getState().planning;
      const isBegun = isPlaceInProgress(place.PlanningId, isPlacesOfTrips ? placesOfTripsId : placeId);
      return dispatch(reportPlace(startPlaces)(isBegun ? place : {}, isPlacesOfTrips, onDone, onFailed));
    },

  /**
   * Sets the selected place back to "not begun", unless it is finished or closed. The next activity waits for this
   * step.
   */
  discardPlanningActivity: (): AppThunk<Promise<void>> => async (dispatch, getState) => {
    const { selectedPlanItem, isPlacesOfTrips = false, placesOfTripsId } = getState().planning;
    const { PlanningId, Status, ParentId } = selectedPlanItem;
    if (PlanningId === undefined) return;
    const isClosed = isClosedByOffice(getState().planning, selectedPlanItem);
    if (!isClosed) void report(discardActivity, selectedPlanItem, ignore);
    if (!isClosed && placesOfTripsId.completed.includes(PlanningId)) return;
    dispatch(planningActions.setConfirmQPClickedStatus(false));
    dispatch(planningActions.clearPlaceStateActivity(isPlacesOfTrips));
    if (isClosed) return;
    await dispatch(
      planningActionThunks.updatePlanningStatus(
        PlanningLevels.Place,
        PlanningId,
        Status,
        PlanningStatus.NonExisting,
        ParentId,
        isPlacesOfTrips,
      ),
    );
  },

  /** Stores a product that the driver has added, and shows it in the running workflow. */
  insertPlanningItem:
    (planningId: number, item: NewPlanningItem): AppThunk<Promise<void>> =>
    async (dispatch, getState) => {
      const { planning, questionPath } = getState();
      try {
        const product = getAddedProduct(planningId, item);
        await inPlanningTurn(async () => {
          const db = await getPlanningDb();
          if (!db) throw new Error('The planning is not open');
          if (product) await planningDbHelper.insertPlanData(db, [product], PlanningLevels.Product);
        });
        const { planningContext } = questionPath.forms;
        await dispatch(entryDataActions.loadProducts(planningContext, planning.selectedPlanItem));
        dispatch(setScanActions.addUnplannedItem(product ?? ({} as SentPlanningItem)));
      } catch (error) {
        logInfo('planningActions | insertPlanningItem | exception', error);
      }
    },
};

function getAddedProduct(PlanningId: number, item: NewPlanningItem): SentPlanningItem | undefined {
  if (item.planningLevelId !== PlanningLevelType.Product) return undefined;
  return {
    PlanningId,
    JobId: item.parentPlanningId,
    Displaytext: item.display,
    MobilePlanningId: item.vehiclePlanningId,
    ServerPlanningId: PlanningId,
    planningLevel: PlanningLevels.Product,
    ShownToUser: item.shownToUser,
    Order: orderOfAddedProduct,
    Flags: flagsOfAddedProduct,
  };
}

/** Sends a report. Does nothing for an item without an id, which would mean nothing to the office. */
async function report(
  messageType: string,
  item: PlannedItem,
  onFailed: () => void,
  isStart?: boolean,
  action?: Action,
  time?: Date | string,
): Promise<void> {
  if (item.PlanningId === undefined) return;
  try {
    await planningSender(messageType, item, isStart, undefined, action, time);
  } catch (error) {
    logError('PlanningActions | ', messageType, ' failed', error);
    onFailed();
  }
}

/** Sends a report, and lets the driver go on without waiting for the answer. */
async function reportAndGoOn(
  messageType: string,
  item: PlannedItem,
  onDone: () => void,
  onFailed: () => void,
): Promise<void> {
  const sent = report(messageType, item, onFailed);
  onDone();
  await sent;
}

function reportPlace(messageType: string) {
  return (
    place: PlannedItem,
    isPlacesOfTrips: boolean,
    onDone: () => void,
    onFailed: () => void,
  ): AppThunk<Promise<void>> =>
    (dispatch) => {
      dispatch({ type: types.setPlacesOfTripsFlag, payload: { isPlacesOfTrips } });
      return reportAndGoOn(messageType, place, onDone, onFailed);
    };
}

async function reportTrip(
  messageType: string,
  trip: PlannedItem,
  isStart: boolean,
  onDone: () => void,
  onFailed: () => void,
): Promise<void> {
  const sent = report(messageType, trip, onFailed);
  const consulted = report(startConsultation, trip, ignore, isStart);
  onDone();
  await Promise.all([sent, consulted]);
}

function ignore(): void {}
