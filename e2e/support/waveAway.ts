import type { Locator } from '@playwright/test';

/**
 * Answers the dialog whenever it comes from now on. When that is depends on the machine's speed, and the app may take
 * the dialog away by itself.
 */
export const waveAway = (button: Locator) =>
  button
    .page()
    .addLocatorHandler(button, () => button.evaluateAll((found: HTMLElement[]) => found[0]?.click()), {
      noWaitAfter: true,
    });
