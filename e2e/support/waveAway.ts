import type { Locator } from '@playwright/test';

/** Closes the dialog whenever it appears from now on. The app may also close it itself. */
export const waveAway = (button: Locator) =>
  button
    .page()
    .addLocatorHandler(button, () => button.evaluateAll((found: HTMLElement[]) => found[0]?.click()), {
      noWaitAfter: true,
    });
