import type { Page } from '@playwright/test';

/** Without painting, which takes longer than everything else on a machine without a graphics card. */
const withoutPainting = ['ScriptDuration', 'LayoutDuration', 'RecalcStyleDuration'];

/** For work that renders almost nothing. Only this includes the callbacks of promises. */
export const everything = ['TaskDuration'];

/** Returns a function that measures the work of the page's main thread during an act, in milliseconds. */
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
