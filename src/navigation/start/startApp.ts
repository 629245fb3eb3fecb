import { onlineManager } from '@tanstack/react-query';
import { deviceActions } from '@/core/device/state/deviceActions';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { askInTurn } from '@/core/permissions/requestPermission';
import { translationsStarted } from '@/core/startup/translationsStarted';
import { onceRestored, persistor, store } from '@/core/store/store';
import { tryStep } from '@/core/utils/failures';
import { getDbHelper } from '@/instructionset/store/getDbHelper';
import { showOwedTripStep } from '@/planning/rules/planningButtonRules';
import { finishInterruptedPlaceStart } from '@/planning/rules/planningQPHelper';
import { onNetworkChange } from '@/platform/device/network';
import { currentAppState } from '@/platform/lifecycle/appState';
import {
  cancelAllLocalNotifications,
  requestUserPermission,
} from '@/platform/notifications/localNotifications';
import { onOrientation, windowSize } from '@/platform/screen/orientation';
import { finishInterruptedSteps } from '@/questionpath/actions/finishInterruptedSteps';
import { sendPendingUnlink } from '@/signin/auth0Actions';
import { setUpBffClient } from '../setUpBffClient';
import { handleStoreReady } from './handleStoreReady';
import { reportConnection } from './reportConnection';
import { returnToPage } from './restartForScreens';
import { areTextsAwaited } from './useIsStartOver';

/** The first steps of every run of the app, even of one that a position has woken and that never has a screen. */
export function startProcess(): void {
  logger.init();
  followNetwork();
  onceRestored(() => {
    setUpBffClient();
    void tryStep('connection', reportConnection);
    void tryStep('page after a restart', returnToPage);
    // Opens the database of the texts at once, without waiting for the checks of the others.
    if (areTextsAwaited(store.getState())) void tryStep('texts', () => translationsStarted.then(getDbHelper));
    void tryStep('unlink of the last driver', () => store.dispatch(sendPendingUnlink()));
    void tryStep('interrupted step of a trip', () => store.dispatch(showOwedTripStep));
    void tryStep('interrupted steps', async () => {
      await store.dispatch(finishInterruptedSteps());
      await store.dispatch(finishInterruptedPlaceStart);
    });
  });
}

/** The steps that begin with the user interface. Returns the function that ends them. */
export function startApp(): () => void {
  logger.init();
  const isRestored = store.getState()._persist.rehydrated;
  logger.info(LogFeatures.GENERAL, 'App | App component mounted, state restored: ', isRestored);
  // A driver who has left the app meanwhile has not seen the latest notifications. They are cleared when he returns.
  if (currentAppState() !== 'background') void tryStep('old notifications', cancelAllLocalNotifications);
  void tryStep('permission for notifications', askForNotifications);
  followNetwork();
  const stopFollowingOrientation = onOrientation((orientation) => {
    const { width, height } = windowSize();
    store.dispatch(deviceActions.setDeviceOrientation(orientation));
    store.dispatch(deviceActions.setDimensions(width, height));
  });
  const stopWaiting = isRestored ? undefined : persistor.subscribe(() => void handleStoreReady());
  if (isRestored) void handleStoreReady();

  return () => {
    stopWaiting?.();
    stopFollowingOrientation();
    logger.info(LogFeatures.GENERAL, 'App | App component unmounted.');
  };
}

async function askForNotifications(): Promise<void> {
  const answer = await askInTurn(requestUserPermission);
  if (answer !== 'denied') logger.info(LogFeatures.GENERAL, 'Authorization status: ', answer);
}

let isFollowingNetwork = false;

/** Never ended, since requests are sent without a screen too. */
function followNetwork(): void {
  if (isFollowingNetwork) return;
  isFollowingNetwork = true;
  onNetworkChange(({ isConnected }) => store.dispatch(deviceActions.setConnectionState(isConnected)));
  onlineManager.setEventListener((setOnline) => onNetworkChange(({ hasNetwork }) => setOnline(hasNetwork)));
}
