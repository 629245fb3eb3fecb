import type { Locator } from '@playwright/test';
import type { Walk } from '../support/walkAndLook';
import { comesToRest } from '../support/watchApp';
import { wordsFor } from '../support/words';

/** A walk through the app that finds its way by test ids, which are the same in every language. */
export interface Tour extends Walk {
  /** The first visible element with this test id. The pages below stay in the document. */
  shown(testId: string | RegExp): Locator;
  /** The topmost visible text of the app, found with `wordsFor`. */
  words(key: string, english: string): Locator;
  /** Opens one of the page's tabs, counted from 0. */
  openTab(position: number): Promise<void>;
  tap(...testIds: (string | RegExp)[]): Promise<void>;
  /** Waits for the mark of the screen and for everything that it loads, then inspects it. */
  see(screen: string, mark: string | RegExp | Locator, shortened?: RegExp): Promise<void>;
}

export function tourOf(walk: Walk): Tour {
  const { page, look } = walk;
  const shown = (testId: string | RegExp) => page.getByTestId(testId).filter({ visible: true }).first();
  return {
    ...walk,
    shown,
    words: (key, english) => page.getByText(wordsFor(key, english)).filter({ visible: true }).last(),
    openTab: (position) =>
      page.locator('[role=tab]:visible:not([data-testid^=bottomNavigation])').nth(position).click(),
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
