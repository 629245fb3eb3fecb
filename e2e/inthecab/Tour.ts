import type { Locator } from '@playwright/test';
import type { Walk } from '../support/walkAndLook';
import { comesToRest } from '../support/watchApp';

/** A walk from screen to screen by test ids, which are the same in every language. */
export interface Tour extends Walk {
  /** The first on view: the pages beneath it are still there. */
  shown(testId: string | RegExp): Locator;
  tap(...testIds: (string | RegExp)[]): Promise<void>;
  /** Waits for what marks the screen and for what it still fetches, and inspects it. */
  see(screen: string, mark: string | RegExp | Locator, shortened?: RegExp): Promise<void>;
}

export function tourOf(walk: Walk): Tour {
  const { page, look } = walk;
  const shown = (testId: string | RegExp) => page.getByTestId(testId).filter({ visible: true }).first();
  return {
    ...walk,
    shown,
    async tap(...testIds) {
      for (const testId of testIds) await shown(testId).click();
    },
    async see(screen, mark, shortened) {
      await (typeof mark === 'string' || mark instanceof RegExp ? shown(mark) : mark).waitFor();
      await comesToRest(page);
      await look(screen, shortened);
    },
  };
}
