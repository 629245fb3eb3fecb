import { useEffect } from 'react';
import { useSelector } from 'react-redux';
import { whenReady } from '@/core/bff/whenReady';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import type { RootState } from '@/core/store/storeTypes';
import { DriverActivityLoaderHelper as helper } from './DriverActivityLoaderHelper';
import { DriverActivityModule } from './DriverActivityModule';
import { activityLoadingStates } from './state/activityActions';
import { activityActionThunks } from './state/activityActionThunks';
import { activityReports } from './state/activityReports';

/** Begins and ends the shift of a driver whose vehicle is linked by its code. Shows nothing. */
export function DriverActivityLoader(): null {
  const loadingState = useSelector(({ activityReducer }: RootState) => activityReducer.loadingState);
  useEffect(() => {
    logger.info(LogFeatures.ACTIVITIES, 'DriverActivityLoader | handling loading state: ', loadingState);
    const { initActivityDb, cleanupActivities } = activityActionThunks;
    if (loadingState === activityLoadingStates.init) inBackground(store.dispatch(initActivityDb()));
    if (loadingState === activityLoadingStates.cleanup) inBackground(store.dispatch(cleanupActivities()));
  }, [loadingState]);

  const db = useSelector(({ activityReducer }: RootState) => activityReducer.db);
  const driver = useSelector(({ auth }: RootState) => auth.user?.sub);
  const connection = useSelector(({ bffReducer }: RootState) => bffReducer.connectionState);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the owed reports are sent when the backend is back
  useEffect(() => {
    if (db && driver) inBackground(whenReady().then(() => store.dispatch(activityReports.sendOwed())));
  }, [db, driver, connection]);

  const interval = useSelector(({ config }: RootState) => config.questionPath.whatHappensRepeatIntervalInSec);
  const isConnected = useSelector(({ device }: RootState) => device.isConnected);
  const actionId = useSelector(({ activityReducer }: RootState) => activityReducer.currentActivity?.actionId);
  const registration = useSelector(({ questionPath }: RootState) => questionPath.registrations.currentAction);
  const qpDbLoadingState = useSelector(({ questionPath }: RootState) => questionPath.loadingState);
  const loggedInState = useSelector(({ auth }: RootState) => auth.loggedInState);
  const vehicleLinkState = useSelector(({ auth }: RootState) => auth.vehicleLinkState);

  // The order of these effects counts: changes that come together are handled in it, also at the start.
  useEffect(() => inBackground(helper.init()), []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the effect runs when these change
  useEffect(() => DriverActivityModule.whatHappensRepeatIntervalChanged(), [interval]);
  useEffect(() => inBackground(helper.setIsConnected(!!isConnected)), [isConnected]);
  // Depends on the action's id, since the record of the activity is replaced every minute.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the effect runs when these change
  useEffect(() => {
    inBackground(helper.setCurrentActivity(store.getState().activityReducer.currentActivity));
  }, [actionId]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the effect runs when these change
  useEffect(() => inBackground(helper.evaluatePopupAllowed()), [registration]);
  useEffect(() => inBackground(helper.setQpDbLoadingState(qpDbLoadingState)), [qpDbLoadingState]);
  useEffect(() => inBackground(helper.setLoggedInState(loggedInState)), [loggedInState]);
  useEffect(() => inBackground(helper.setVehicleLinkState(vehicleLinkState)), [vehicleLinkState]);

  return null;
}

function inBackground(step: Promise<unknown>): void {
  step.catch((error: unknown) =>
    logger.error(LogFeatures.ACTIVITIES, 'DriverActivityLoader | a step failed: ', String(error)),
  );
}
