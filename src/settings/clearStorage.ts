import { logger } from '@/core/logging/logger';
import { persistor, store } from '@/core/store/store';
import { tryStep } from '@/core/utils/failures';
import { withinTime } from '@/core/utils/promises';
import { clearAsyncStorage, deleteLocalDirectory } from '@/planning/screens/info/planningInfoActions';
import { exitApp } from '@/platform/lifecycle/exitApp';
import { beginLogout } from '@/signin/signout/beginLogout';
import { endOfSignOut } from '@/signin/signout/logout';
import { authenticationStates } from '@/signin/state/authStates';

/** Milliseconds that the app waits for files and the sign-out before it closes all the same. */
const patience = 5_000;

/** Removes logs, downloads and the saved state, signs the driver out and closes the app. Never rejects. */
export async function clearStorage(): Promise<void> {
  const saveAgain = await persistor.stop();
  const steps = Promise.allSettled([
    logger.deleteLogFiles(false),
    deleteLocalDirectory(),
    clearAsyncStorage(),
    store.dispatch(beginLogout()).then(endOfSignOut),
  ]);
  await withinTime(patience, steps).catch(() => undefined);
  // The sign-out has left keys of its own.
  await tryStep('clearing the storage', clearAsyncStorage);
  exitApp();

  // An iPhone stays open, and Android may keep the process: the next shift has to be saved again.
  const stopWaiting = store.subscribe(() => {
    const { user, loggedInState } = store.getState().auth;
    // A slow sign-out still has its driver, whose state would be back at the next start.
    if (!user || loggedInState === authenticationStates.begin_logout) return;
    stopWaiting();
    saveAgain();
  });
}
