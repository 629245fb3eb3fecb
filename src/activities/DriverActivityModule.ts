import { type Action, ActionType } from 'questionpath';
import type { Activity } from '@/core/activity/Activity';
import { ActivityActionIds } from '@/core/activity/Activity';
import { FixedActionId } from '@/core/activity/FixedActionId';
import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import { trackingConstants } from '@/core/constants/trackingConstants';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { persistor, store } from '@/core/store/store';
import { getDistance } from '@/core/utils/getDistance';
import { getDbHelper } from '@/instructionset/store/getDbHelper';
import { ISCoreActions } from '@/questionpath/ISCoreActions';
import { QuestionPathClosedReason } from '@/questionpath/reports/questionPathMessageTypes';
import { serverText } from '@/questionpath/serverText';
import { authenticationStates, vehicleLinkStates } from '@/signin/state/authStates';
import { createAutomaticActivity } from './createAutomaticActivity';
import { isFixedActionId, isFixedActivity } from './data/activityKinds';
import type { DriveStateResult, LocationSample } from './data/LocationSample';
import { getActivityHistory } from './getActivityHistory';
import { IncompleteWorkflowPopupController } from './reminders/IncompleteWorkflowPopupController';
import { isActivityWorkflowBusy } from './reminders/openActivitiesScreenFromPopup';
import { WhatHappensPopupController } from './reminders/WhatHappensPopupController';
import { activityActionThunks, inActivityTurn } from './state/activityActionThunks';

const { DRIVING, DRIVING_MIN_SPEED, ROLLING, STANDSTILL, STOPPING } = trackingConstants;
const { Driving, Standstill } = ActivityActionIds;
const { actionsReady, loadingFailed } = questionPathLoadingStates;

type FixedId = typeof Driving | typeof Standstill;

const log = (text: string, ...parts: unknown[]) =>
  logger.info(LogFeatures.ACTIVITIES, `DriverActivityModule | ${text}`, ...parts);

/** Turns changes of the drive state into the driver's activities, and decides when he is reminded. */
class DriverActivities {
  /** The drive state that the next one is compared with. A spell of rolling or stopping keeps its beginning. */
  private lastState?: DriveStateResult;
  /** Whether no positions come: what the vehicle does then is found out late. */
  private isLost = false;
  private popupsAllowed?: boolean;
  private lastStep: Promise<void> = Promise.resolve();

  constructor() {
    // Whoever brings a new state has stored it already, so the one of the last run is taken as soon as it is back.
    const rememberState = () => {
      this.lastState ??= storedState();
    };
    if (store.getState()._persist.rehydrated) rememberState();
    else persistor.subscribe(rememberState);
  }

  /** Takes one drive state after the other, each with everything that follows from it. Never rejects. */
  setDriveState(driveState: DriveStateResult): Promise<void> {
    return this.inTurn(async () => {
      try {
        await this.handleNewDriveState({ ...driveState });
      } catch (error) {
        const message =
          'DriverActivityModule | setDriveState(driveState): error occurred while processing state: ';
        logger.error(LogFeatures.ACTIVITIES, message, driveState, String(error));
      }
    });
  }

  /** No positions come any more. Nobody is asked what he does before the vehicle is found again. */
  losePosition(lastKnown: DriveStateResult): Promise<void> {
    return this.inTurn(() => {
      this.lastState = lastKnown;
      this.isLost = true;
    });
  }

  /** What the driver does from now on, when nothing else says it. */
  async createFirstActivity(): Promise<void> {
    const { auth, driveState, questionPath } = store.getState();
    const isReady = [actionsReady, loadingFailed].includes(questionPath.loadingState);
    const isNothingOpen = () => !isOpen(store.getState().activityReducer.currentActivity);
    if (auth.vehicleLinkState !== vehicleLinkStates.linked || !isReady || !isNothingOpen()) return;
    const isMoving = driveState.state === DRIVING || driveState.state === ROLLING;
    const place = driveState.lastLocations.at(-1) ?? driveState.stateLocation;
    log(`setVehicleLink(id: ${auth.vehicle?.id}, code: ${auth.vehicle?.code}) `, auth.user?.sub, place);
    const activity = createAutomaticActivity(isMoving ? Driving : Standstill, new Date(), place);
    await store.dispatch(activityActionThunks.insertActivity(activity, isNothingOpen));
    if (!isMoving) await WhatHappensPopupController.start();
  }

  async setVehicleLinked(): Promise<void> {
    // What the vehicle did for another driver says nothing about this one.
    await this.inTurn(() => {
      this.lastState = storedState();
      this.isLost = false;
    });
    await this.createFirstActivity();
  }

  /** The app was closed while the vehicle was linked. */
  async setVehicleLinkedAtStartup(): Promise<void> {
    const isLinked = store.getState().auth.vehicleLinkState === vehicleLinkStates.linked;
    const isStarted = isLinked && isStandstillRunning();
    log(`setVehicleLinkedAtStartup() -> ${isStarted ? 'start' : 'do not start'}.`);
    if (isStarted) await WhatHappensPopupController.start();
  }

  async setInstructionSetLoadingFinished(): Promise<void> {
    await this.createFirstActivity();
    const isReady = store.getState().questionPath.loadingState === actionsReady;
    if (isReady && isStandstillRunning()) await WhatHappensPopupController.start();
  }

  async setPopupsAllowed(allowed: boolean): Promise<void> {
    if (allowed === this.popupsAllowed) return;
    this.popupsAllowed = allowed;
    log(
      allowed
        ? 'Popups allowed => restart all paused popup controllers.'
        : 'Popups not allowed => pause all popup controllers.',
    );
    await WhatHappensPopupController.setPopupAllowed(allowed);
    await IncompleteWorkflowPopupController.setPopupAllowed(allowed);
  }

  /** Running reminders take over the new interval. */
  whatHappensRepeatIntervalChanged(): void {
    void WhatHappensPopupController.restart();
    void IncompleteWorkflowPopupController.restart();
  }

  private inTurn(step: () => void | Promise<void>): Promise<void> {
    this.lastStep = this.lastStep.then(step);
    return this.lastStep;
  }

  private async handleNewDriveState(driveState: DriveStateResult): Promise<void> {
    const { activityReducer, auth } = store.getState();
    const now = notBeforeShift(driveState);
    const last = this.lastState;
    log('setDriveState(driveState): state changed to: ', now, last, activityReducer.currentActivity);
    const isAtWork =
      auth.loggedInState === authenticationStates.log_in_success &&
      auth.vehicleLinkState === vehicleLinkStates.linked;
    if (isAtWork) await this.handleTransition(now, last);
    else log('ignored: ', auth.user?.sub ? 'No vehicle linked' : 'No user logged in');

    const isSameSpell = now.state === last?.state && (now.state === ROLLING || now.state === STOPPING);
    if (!isAtWork || !isSameSpell) this.lastState = now;
    this.isLost = false;
  }

  private async handleTransition(now: DriveStateResult, last: DriveStateResult | undefined): Promise<void> {
    const { currentActivity } = store.getState().activityReducer;
    const { currentAction } = store.getState().questionPath.activities;
    switch (now.state) {
      case DRIVING:
        await WhatHappensPopupController.stop();
        if (!last || last.state === STANDSTILL || hasBegunWorkSince(last))
          await this.dispatchActivities(Driving, now);
        if (last?.state !== ROLLING) return;
        await this.dispatchActivities(Driving, beginInShift(last, now), now);
        await remindOfSurvivor();
        return;
      case ROLLING:
        await WhatHappensPopupController.stop();
        if (last?.state === STANDSTILL) await remindOfSurvivor();
        return;
      case STOPPING:
        if (last?.state !== DRIVING) return;
        log('DRIVING -> STOPPING, currentActivity: ', currentActivity, currentAction);
        await remindOfSurvivor();
        if (currentActivity && !isFixedActivity(currentActivity)) return;
        if (await this.willReopenPreviousActivity()) await WhatHappensPopupController.stop();
        else await WhatHappensPopupController.start();
        return;
      case STANDSTILL:
        if (last?.state === STOPPING) {
          log('STOPPING -> STANDSTILL, currentActivity: ', currentActivity, currentAction);
          const began = beginInShift(endOfDrive(last, now), now);
          if (isBusy()) await this.reopenPreviousActivity(began);
          else await this.dispatchActivities(Standstill, began);
          if (this.isLost && isStandstillRunning()) await WhatHappensPopupController.start();
        } else if (last?.state === STANDSTILL || last?.state === ROLLING) {
          // The last state may be that of an earlier shift.
          await addMissingPosition(Standstill, now);
          if (last.state === ROLLING || last.location?.latitude || !now.location?.latitude) return;
          // The first position says nothing against the activity that the driver has chosen.
          if (isOpen(currentActivity) && !isFixedActivity(currentActivity)) return;
          log('Overwrite last Standstill, since there was no location known yet.');
          await this.dispatchActivities(Standstill, now);
        } else {
          await this.dispatchActivities(Standstill, now);
        }
    }
  }

  /** The activity begins where `began` did. Driving waits for `now` when the driver has begun something since. */
  private async dispatchActivities(actionId: FixedId, began: DriveStateResult, now = began): Promise<void> {
    await addMissingPosition(actionId, began);
    const { auth, activityReducer } = store.getState();
    const { currentActivity } = activityReducer;
    const time = timeOf(began);
    const isNew = currentActivity?.actionId !== actionId || time > Number(currentActivity.startTime);
    if (!auth.vehicle?.id || !isNew) return;
    if (actionId === Standstill && (await this.reopenPreviousActivity(began))) return;

    const activity = createAutomaticActivity(actionId, new Date(time), began.location);
    log('insertActivity: ', activity);
    const isWanted = () => {
      const chosen = chosenSince(time);
      if (chosen && actionId === Driving) {
        const { latitude, longitude } = now.location ?? {};
        // The position may be some moments older than the driver's choice.
        const startTime = new Date(Math.max(timeOf(now), Number(chosen.startTime)));
        activity.setStartTime(startTime).setLatitude(latitude).setLongitude(longitude);
      }
      // The first position can be older than the standstill that began with the shift. By its time the drive would come
      // before it, and the vehicle would seem to stand still since. Only a clock that was set back makes `begun` later
      // than now.
      const begun = Number(store.getState().activityReducer.currentActivity?.startTime);
      if (begun > Number(activity.startTime) && begun <= Date.now()) activity.setStartTime(new Date(begun));
      return !chosen || actionId === Driving;
    };
    await store.dispatch(activityActionThunks.insertActivity(activity, isWanted));
    if (actionId === Driving) await this.evaluateActivityClosureByDriving();
  }

  private async evaluateActivityClosureByDriving(): Promise<void> {
    const { currentAction } = store.getState().questionPath.activities;
    if (!isBusy()) return;
    if (currentAction?.closeQpWhenDriving) {
      const reason = QuestionPathClosedReason.ClosedByDriving;
      await store.dispatch(ISCoreActions.closeQp(ActionType.Activity, reason));
    } else {
      await IncompleteWorkflowPopupController.start();
    }
  }

  /** The drive interrupted work that is not finished: it goes on. Tells whether it does. */
  private async reopenPreviousActivity(driveState: DriveStateResult): Promise<boolean> {
    if (!hasSurvivor()) {
      log('reopenPreviousActivity: no workflow that goes on after driving');
      return false;
    }
    for (const { actionId } of await getActivityHistory()) {
      if (actionId === Driving) continue;
      if (isFixedActionId(actionId)) return false;
      const action = await findAction(actionId);
      if (!action) continue;
      await this.insertActivityForAction(action, driveState);
      return true;
    }
    log('reopenPreviousActivity: no non driving non fixed activity found');
    return false;
  }

  private async insertActivityForAction({ id, textId }: Action, driveState: DriveStateResult): Promise<void> {
    const time = timeOf(driveState);
    const activity = createAutomaticActivity(id, new Date(time), driveState.location)
      .setName(serverText(textId))
      .setTextId(textId);
    log('insertActivityForAction: ', activity);
    await store.dispatch(activityActionThunks.insertActivity(activity, () => !chosenSince(time)));
  }

  /** Whether the driver will not have to say what he does when he stands still. */
  private async willReopenPreviousActivity(): Promise<boolean> {
    if (isClosingByDrivingEnabled()) return hasSurvivor();
    return (await getActivityHistory()).some(({ actionId }) => actionId !== Driving);
  }
}

/** One for the whole run of the app. */
export const DriverActivityModule = new DriverActivities();

/** With the place where it began, not the one where the vehicle is by now. */
function storedState(): DriveStateResult {
  const { state, stateLocation, location } = store.getState().driveState;
  return { state, location: stateLocation ?? (location as LocationSample | undefined) };
}

const isOpen = (activity: Activity | undefined) => activity !== undefined && !activity.endTime;

const isStandstillRunning = () =>
  store.getState().activityReducer.currentActivity?.actionId === FixedActionId.Standstill;

const isBusy = () => isActivityWorkflowBusy(store.getState().questionPath.activities);

/** Whether a workflow is under way that driving does not close. */
const hasSurvivor = () =>
  isBusy() && !store.getState().questionPath.activities.currentAction?.closeQpWhenDriving;

const isClosingByDrivingEnabled = () => store.getState().config.questionPath.closeQpWhenDriving === 'Enabled';

async function remindOfSurvivor(): Promise<void> {
  if (isClosingByDrivingEnabled() && hasSurvivor()) {
    await IncompleteWorkflowPopupController.showImmediatePopup();
  }
}

/**
 * What the driver himself has begun at that moment or later, or the end of his shift. That must not end before it
 * began.
 */
function chosenSince(time: number): Activity | undefined {
  const { currentActivity } = store.getState().activityReducer;
  const { actionId = 0 } = currentActivity ?? {};
  const isChosen = actionId > FixedActionId.MaxFixedActionId || actionId === FixedActionId.End;
  return isChosen && isOpen(currentActivity) && Number(currentActivity?.startTime) >= time
    ? currentActivity
    : undefined;
}

/** Whether the driver has begun something during the stop that he drives on from. */
const hasBegunWorkSince = (last: DriveStateResult) =>
  last.state === STOPPING && chosenSince(timeOf(last)) !== undefined;

/** The phone may begin with a position that it remembers from hours ago. */
function notBeforeShift(driveState: DriveStateResult): DriveStateResult {
  const { linkTime = 0 } = store.getState().auth;
  const { location } = driveState;
  if (!location || timeOf(driveState) >= linkTime) return driveState;
  return { ...driveState, location: { ...location, time: linkTime } };
}

/**
 * No activity begins before its shift, as the last state can be that of the day before. None begins in the future
 * either, when the phone's clock was set back.
 */
function beginInShift(last: DriveStateResult, now: DriveStateResult): DriveStateResult {
  const isWithinShift = timeOf(last) >= (store.getState().auth.linkTime ?? 0) && timeOf(last) <= timeOf(now);
  return isWithinShift ? last : now;
}

/**
 * Where a stop began. Of a vehicle whose last position came at the speed of the road, and the next one at a standstill
 * elsewhere, nobody has seen the end of the drive: it took the way at that speed. On a ferry the last one is slow.
 */
function endOfDrive(last: DriveStateResult, now: DriveStateResult): DriveStateResult {
  if (!last.location || !now.location || !(last.location.speed > DRIVING_MIN_SPEED)) return last;
  // What the driver has chosen meanwhile holds.
  if (chosenSince(timeOf(last))) return last;
  const hours = getDistance(last.location, now.location) / 1000 / last.location.speed;
  const time = Math.min(timeOf(now), Math.round(timeOf(last) + hours * 3_600_000));
  return { ...last, location: { ...now.location, time } };
}

/**
 * The activity that runs began while no position was known. An activity that begins meanwhile has to wait, or this one
 * would run again.
 */
function addMissingPosition(actionId: FixedId, { location }: DriveStateResult): Promise<void> {
  return inActivityTurn(async () => {
    const { currentActivity } = store.getState().activityReducer;
    const isWithoutPosition = currentActivity?.actionId === actionId && !currentActivity.latitude;
    // One without id has no row.
    if (!isWithoutPosition || currentActivity.id === undefined || !location?.latitude) return;
    currentActivity.setLatitude(location.latitude).setLongitude(location.longitude);
    await store.dispatch(activityActionThunks.updateActivityLocation(currentActivity));
  });
}

async function findAction(id: number | undefined): Promise<Action | undefined> {
  if (id === undefined) return undefined;
  const [action] = (await (await getDbHelper())?.getActionsFromIds([id])) ?? [];
  return action;
}

/** The native layers bring times as text, too. */
function timeOf({ location }: DriveStateResult): number {
  return Number.parseInt(String(location?.time), 10) || Date.now();
}
