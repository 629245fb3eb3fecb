import { useEffect, useRef } from 'react';
import { useSelector } from 'react-redux';
import { LogFeatures } from '../core/logging/LogFeatures';
import { logger } from '../core/logging/logger';
import { LogoutInteractor } from '../core/signin/LogoutInteractor';
import { LogoutSteps } from '../core/signin/LogoutSteps';
import { authenticationStates } from '../core/signin/state/authenticationStates';
import { vehicleLinkStates } from '../core/signin/state/vehicleLinkStates';
import type { RootState } from '../core/store/RootState';
import { store } from '../core/store/store';
import { ISCoreActions } from '../instructionset/ISCoreActions';
import { FixedActionId } from '../instructionset/store/FixedActionId';
import { questionPathActions } from '../questionpath/questionPathActions';
import { isLoginWorkflowActionId } from './data/activityKinds';
import { requestInstructionset, requestWaitingInstructionset } from './requestInstructionset';
import { activityActionThunks } from './state/activityActionThunks';
import { activityLoadingStates } from './state/activityLoadingStates';

const { linked, unlinking } = vehicleLinkStates;

/** Begins and ends the shift of a driver whose vehicle is linked by its code. Shows nothing. */
export function DriverActivityLoader(): null {
  const loadingState = useSelector(({ activityReducer }: RootState) => activityReducer.loadingState);
  useEffect(() => {
    logger.info(LogFeatures.ACTIVITIES, 'DriverActivityLoader | handling loading state: ', loadingState);
    const { initActivityDb, cleanupActivities } = activityActionThunks;
    if (loadingState === activityLoadingStates.init) inBackground(store.dispatch(initActivityDb()));
    if (loadingState === activityLoadingStates.cleanup) inBackground(store.dispatch(cleanupActivities()));
  }, [loadingState]);

  const linkState = useSelector(({ auth }: RootState) => auth.vehicleLinkState);
  const isStart = useRef(true);
  useEffect(() => {
    if (isStart.current) inBackground(resumeShift());
    else if (linkState === linked) inBackground(beginShift());
    isStart.current = false;
  }, [linkState]);

  const isConnected = useSelector(({ device }: RootState) => device.isConnected);
  useEffect(() => {
    if (isConnected) inBackground(requestWaitingInstructionset());
  }, [isConnected]);

  const isSignedOut = useSelector(
    ({ auth }: RootState) => auth.loggedInState === authenticationStates.logged_out,
  );
  const wasSignedOut = useRef(isSignedOut);
  useEffect(() => {
    if (isSignedOut && !wasSignedOut.current) {
      LogoutInteractor.unregisterLogoutHandler(LogoutSteps.EndDriverRegistration);
    }
    wasSignedOut.current = isSignedOut;
  }, [isSignedOut]);

  return null;
}

async function beginShift(): Promise<void> {
  endShiftAtSignOut();
  // The registration takes its place in the queue first; the driver need not wait until it is written there.
  const registration = store.dispatch(activityActionThunks.sendRegistration(FixedActionId.StartNewDriver));
  await Promise.all([registration, requestInstructionset()]);
}

/** The app was closed during the shift. */
async function resumeShift(): Promise<void> {
  const { auth, questionPath } = store.getState();
  if (auth.vehicleLinkState === linked) endShiftAtSignOut();
  else if (auth.vehicleLinkState !== unlinking) return;
  await store.dispatch(questionPathActions.updateTexts());
  const fixedActionId = questionPath.registrations.currentAction?.fixedActionId;
  if (fixedActionId !== undefined && isLoginWorkflowActionId(fixedActionId)) {
    await store.dispatch(ISCoreActions.startLoginQp(fixedActionId));
  }
}

function endShiftAtSignOut(): void {
  LogoutInteractor.registerLogoutHandler(LogoutSteps.EndDriverRegistration, () => {
    logger.info(
      LogFeatures.ACTIVITIES,
      'DriverActivityLoaderHelper | prepareForLogout() - sendRegistration(End).',
    );
    return store.dispatch(activityActionThunks.sendRegistration(FixedActionId.End, new Date()));
  });
}

function inBackground(step: Promise<unknown>): void {
  step.catch((error: unknown) =>
    logger.error(LogFeatures.ACTIVITIES, 'DriverActivityLoader | a step failed: ', String(error)),
  );
}
