import type { Page } from '@playwright/test';

/** Painting is left out: a machine without a graphics card takes longer for it than for all the rest. */
const withoutPainting = ['ScriptDuration', 'LayoutDuration', 'RecalcStyleDuration'];

/** For work that draws next to nothing. What follows on a promise counts only here. */
export const everything = ['TaskDuration'];

/**
 * Gives a function that tells the milliseconds that the page's own thread works during an act. Other programs don't
 * count.
 */
export async function watchOwnWork(
  page: Page,
  ownWork = withoutPainting,
): Promise<(act: () => Promise<unknown>) => Promise<number>> {
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Performance.enable', { timeDomain: 'threadTicks' });
  const readWork = async () => {
    const { metrics } = await devTools.send('Performance.getMetrics');
    const own = metrics.filter(({ name }) => ownWork.includes(name));
    if (own.length !== ownWork.length) throw new Error('The browser does not tell what it has done');
    return own.reduce((sum, { value }) => sum + value, 0) * 1000;
  };
  return async (act) => {
    const before = await readWork();
    await act();
    return (await readWork()) - before;
  };
}
