import { showDialog } from '../screen/dialogs';

let claimed: Promise<void> | undefined;

/**
 * Resolves when no other tab uses the app's storage: two tabs would each delete the data of the other. The second tab
 * shows a message, waits, and reloads when the first is closed.
 */
export function claimStorage(): Promise<void> {
  // Only secure pages have locks.
  claimed ??= navigator.locks ? waitForOtherTabs() : Promise.resolve();
  return claimed;
}

function waitForOtherTabs(): Promise<void> {
  return new Promise((resolve, reject) => {
    let hasWaited = false;
    const notice = setTimeout(() => {
      hasWaited = true;
      showDialog(
        'Corvanta is open in another tab',
        'Go on there, or close that tab to go on here.',
        [],
        false,
      );
    }, 2000);
    navigator.locks
      .request('corvanta-storage', () => {
        clearTimeout(notice);
        if (hasWaited) window.location.reload();
        else resolve();
        // Never settles, so the tab keeps the lock until it is closed.
        return new Promise(() => undefined);
      })
      .catch((error: unknown) => {
        // The browser does not let the page store anything.
        clearTimeout(notice);
        reject(error);
      });
  });
}
