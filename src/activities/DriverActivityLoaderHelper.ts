import type { Activity } from '@/core/activity/Activity';
import { FixedActionId } from '@/core/activity/FixedActionId';
import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { ISCoreActions } from '@/questionpath/ISCoreActions';
import { questionPathActions } from '@/questionpath/questionPathActions';
import { beginUnlinking } from '@/signin/signout/beginLogOutQP';
import { LogoutInteractor, LogoutSteps } from '@/signin/signout/LogoutInteractor';
import { authenticationStates, vehicleLinkStates } from '@/signin/state/authStates';
import { DriverActivityModule } from './DriverActivityModule';
import { isFixedActivity, isLoginWorkflowActionId } from './data/activityKinds';
import { TrackingModule } from './drivestate/TrackingModule';
import { IncompleteWorkflowPopupController } from './reminders/IncompleteWorkflowPopupController';
import { WhatHappensPopupController } from './reminders/WhatHappensPopupController';
import { requestInstructionset, requestWaitingInstructionset } from './requestInstructionset';
import { activityActionThunks } from './state/activityActionThunks';
import { activityReports } from './state/activityReports';
import { driveStateActions } from './state/driveStateActions';
import { endOfShift } from './state/lastWorkSince';

const { linked, linkingError, not_linked, unlinking } = vehicleLinkStates;
const { actionsReady, loadingFailed } = questionPathLoadingStates;

/**
 * Whether the next value is the one found at the start of the app. That is no change: the shift began in an earlier
 * run.
 */
const isFoundAtStart = { loggedInState: true, vehicleLinkState: true, qpDbLoadingState: true };

/** True while the driver signs out. If he cancels that, the same shift goes on. */
let isLeaving = false;

/** The steps that belong to changes of the driver's session, vehicle and work. */
export const DriverActivityLoaderHelper = {
  init(): Promise<void> {
    Object.assign(isFoundAtStart, { loggedInState: true, vehicleLinkState: true, qpDbLoadingState: true });
    return DriverActivityLoaderHelper.evaluatePopupAllowed();
  },

  /**
   * Reminders are off until the driver can work, and while he answers the questions at the start or end of his shift.
   */
  evaluatePopupAllowed(): Promise<void> {
    const { auth, questionPath } = store.getState();
    const isAtWork =
      auth.loggedInState === authenticationStates.log_in_success && auth.vehicleLinkState === linked;
    const isReady =
      questionPath.loadingState === loadingFailed ||
      (questionPath.loadingState === actionsReady && busyLoginAction() === undefined);
    return DriverActivityModule.setPopupsAllowed(isAtWork && isReady);
  },

  async setIsConnected(isConnected: boolean): Promise<void> {
    if (isConnected) await requestWaitingInstructionset();
  },

  /** Stops the question what the driver is doing once he has chosen an activity. */
  async setCurrentActivity(activity: Activity | undefined): Promise<void> {
    if (activity && !isFixedActivity(activity)) await WhatHappensPopupController.stop();
  },

  async setQpDbLoadingState(state: string): Promise<void> {
    if (isFoundAtStart.qpDbLoadingState) {
      isFoundAtStart.qpDbLoadingState = false;
      await resumeLoginWorkflow();
    }
    if (state === actionsReady || state === loadingFailed) {
      await DriverActivityModule.setInstructionSetLoadingFinished();
    }
    await DriverActivityLoaderHelper.evaluatePopupAllowed();
  },

  async setLoggedInState(state: string): Promise<void> {
    if (!isFoundAtStart.loggedInState) {
      if (state === authenticationStates.logged_out) {
        LogoutInteractor.unregisterLogoutHandler(LogoutSteps.EndDriverRegistration);
      }
      // Another driver has the vehicle now, so this phone can no longer tell where it is. Tracking ends even when the
      // driver controls it by hand.
      if (state === authenticationStates.force_logout) TrackingModule.stopTracking();
    }
    isFoundAtStart.loggedInState = false;
    await DriverActivityLoaderHelper.evaluatePopupAllowed();
  },

  async setVehicleLinkState(state: string): Promise<void> {
    const isStart = isFoundAtStart.vehicleLinkState;
    isFoundAtStart.vehicleLinkState = false;
    const isBack = isLeaving;
    isLeaving = state === unlinking;
    if (state === linked) {
      await DriverActivityLoaderHelper.handleVehicleLinked(true, isStart || isBack);
    } else if (isStart && state === unlinking) {
      await DriverActivityLoaderHelper.handleVehicleLinked(false, true);
    } else if (isStart || state === linkingError) {
      // Tracking begins with the request for a vehicle, and can still run from an earlier run of the app.
      TrackingModule.stopTracking();
    } else if (state === not_linked || state === unlinking) {
      await DriverActivityLoaderHelper.handleVehicleLinked(false);
      await WhatHappensPopupController.stop();
      await IncompleteWorkflowPopupController.stop('Logout');
    }
    await DriverActivityLoaderHelper.evaluatePopupAllowed();
  },

  async handleVehicleLinked(isLinked: boolean, isStart = false): Promise<void> {
    if (isLinked) await (isStart ? resumeShift() : beginShift());
    else if (isStart) await resumeEndOfShift();
    else stopTracking();
  },
};

async function beginShift(): Promise<void> {
  endShiftAtSignOut();
  void loadLocations();
  await store.dispatch(activityActionThunks.registerShiftStart());
  await DriverActivityModule.setVehicleLinked();
  await requestInstructionset();
}

/** Continues a shift during which the app was closed. */
async function resumeShift(): Promise<void> {
  endShiftAtSignOut();
  void loadLocations();
  await store.dispatch(activityActionThunks.registerShiftStart(true));
  await showActionsAgain();
  await DriverActivityModule.setVehicleLinkedAtStartup();
}

/** Continues a sign-out during which the app was closed. */
async function resumeEndOfShift(): Promise<void> {
  if (!store.getState().auth.vehicle) return;
  endShiftAtSignOut();
  await showActionsAgain();
}

async function showActionsAgain(): Promise<void> {
  await store.dispatch(questionPathActions.updateTexts());
  await store.dispatch(questionPathActions.loadLostActions());
}

function endShiftAtSignOut(): void {
  LogoutInteractor.registerLogoutHandler(LogoutSteps.EndDriverRegistration, async () => {
    logger.info(
      LogFeatures.ACTIVITIES,
      'DriverActivityLoaderHelper | prepareForLogout() - sendRegistration(End).',
    );
    await store.dispatch(
      activityActionThunks.sendRegistration(FixedActionId.End, await store.dispatch(endOfShift())),
    );
    // The report of the end may only be stored: the queue had no room, or an earlier try of the sign-out has left it
    // so.
    if (!(await store.dispatch(activityReports.sendOwed())))
      throw new Error('An activity is not reported yet');
  });
}

/** Continues the questions at the start or the end of the shift, during which the app was closed. */
async function resumeLoginWorkflow(): Promise<void> {
  const { vehicleLinkState } = store.getState().auth;
  const fixedActionId = busyLoginAction();
  if (fixedActionId === undefined || (vehicleLinkState !== linked && vehicleLinkState !== unlinking)) return;
  await store.dispatch(questionPathActions.updateTexts());
  const hasQuestions = await store.dispatch(
    ISCoreActions.startLoginQp(fixedActionId, false, { closesOthers: false }),
  );
  const isEnding = hasQuestions && fixedActionId === FixedActionId.EndDriver;
  if (isEnding && vehicleLinkState === linked) store.dispatch(beginUnlinking());
}

function busyLoginAction(): number | undefined {
  const fixedActionId = store.getState().questionPath.registrations.currentAction?.fixedActionId;
  return isLoginWorkflowActionId(fixedActionId) ? fixedActionId : undefined;
}

/** Loads the driver's last position, unless the saved state has it. The maps read the others when they need them. */
async function loadLocations(): Promise<void> {
  if (store.getState().driveState.lastLocations.length > 0) return;
  try {
    await store.dispatch(activityActionThunks.initActivityDb());
    await store.dispatch(driveStateActions.loadLocations(new Date()));
  } catch (error) {
    logger.error(
      LogFeatures.ACTIVITIES,
      'DriverActivityLoaderHelper | positions not loaded: ',
      String(error),
    );
  }
}

/** Leaves the tracking alone when the driver controls it by hand. */
function stopTracking(): void {
  if (store.getState().config.driveState.mode !== 'Manual') TrackingModule.stopTracking();
}
