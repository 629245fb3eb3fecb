import { logger } from '@/core/logging/logger';
import { persistor, store } from '@/core/store/store';
import { tryStep } from '@/core/utils/failures';
import { withinTime } from '@/core/utils/promises';
import { clearAsyncStorage, deleteLocalDirectory } from '@/planning/screens/info/planningInfoActions';
import { exitApp } from '@/platform/lifecycle/exitApp';
import { beginLogout } from '@/signin/signout/beginLogout';
import { endOfSignOut } from '@/signin/signout/logout';
import { authenticationStates } from '@/signin/state/authStates';

/** Milliseconds after which the app closes even if files and sign-out are not done. */
const patience = 5_000;

/** Deletes logs, downloads and the saved state, signs the driver out, and closes the app. Never rejects. */
export async function clearStorage(): Promise<void> {
  const saveAgain = await persistor.stop();
  const steps = Promise.allSettled([
    logger.deleteLogFiles(false),
    deleteLocalDirectory(),
    clearAsyncStorage(),
    store.dispatch(beginLogout()).then(endOfSignOut),
  ]);
  await withinTime(patience, steps).catch(() => undefined);
  // The sign-out may have stored keys after the first clearing.
  await tryStep('clearing the storage', clearAsyncStorage);
  exitApp();

  // The process may go on, since an iPhone does not close the app and Android may keep it: the next shift has to be
  // saved again.
  const stopWaiting = store.subscribe(() => {
    const { user, loggedInState } = store.getState().auth;
    // During a slow sign-out the state still has its driver, who must not be signed in again at the next start.
    if (!user || loggedInState === authenticationStates.begin_logout) return;
    stopWaiting();
    saveAgain();
  });
}
