import { showDialog } from '../screen/dialogs';

let claimed: Promise<void> | undefined;

/**
 * Resolves when what the browser stores for the app belongs to this tab: two would each remove what the other has
 * saved. A second one says so, waits, and starts afresh when the first is closed.
 */
export function claimStorage(): Promise<void> {
  // A page that is not secure has no locks.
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
        // Never settled: the tab keeps its claim until it is closed.
        return new Promise(() => undefined);
      })
      .catch((error: unknown) => {
        // The browser lets the page store nothing.
        clearTimeout(notice);
        reject(error);
      });
  });
}
