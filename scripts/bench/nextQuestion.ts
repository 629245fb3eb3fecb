import { spawn } from 'node:child_process';
import { type CDPSession, chromium, type Locator, type Page } from '@playwright/test';
import { WorkflowPage } from '../../e2e/pages/WorkflowPage';
import { findBrowser } from '../../e2e/support/findBrowser';
import { startWork } from '../../e2e/support/startWork';
import { startServices } from '../../services/startServices';

const port = 8095;
const addressOfServices = 'http://localhost:8787';
const answers = 100;
const twoFrames = 2000 / 60;
/** Painting is left out: a machine without a graphics card takes longer for it than for all the rest. */
const ownWork = ['ScriptDuration', 'LayoutDuration', 'RecalcStyleDuration'];
const sizes = { phone: { width: 400, height: 800 }, tablet: { width: 1280, height: 800 } };

/** What a browser computes from the tap on an answer until the next question is drawn, on a path of 100 answers. */
export async function benchNextQuestion(): Promise<{ name: string; ratio: number; limit: number }[]> {
  const services = await startServices();
  const app = spawn(process.execPath, ['scripts/serve-web.mjs'], {
    env: { ...process.env, CORVANTA_WEB_PORT: String(port) },
    stdio: 'ignore',
  });
  const browser = await chromium.launch(await findBrowser());
  try {
    await untilServed();
    const figures = [];
    for (const [device, viewport] of Object.entries(sizes)) {
      const context = await browser.newContext({
        baseURL: `http://localhost:${port}`,
        viewport,
        hasTouch: true,
        permissions: ['geolocation', 'notifications', 'camera'],
      });
      await context.route(`${addressOfServices}/**`, (route) =>
        route.continue({ url: route.request().url().replace(addressOfServices, services.url) }),
      );
      const page = await context.newPage();
      await startWork(page);
      figures.push({
        name: `Own work from an answer to the next question (${device}), to two frames`,
        ratio: (await measure(page)) / twoFrames,
        limit: 1,
      });
      await context.close();
    }
    return figures;
  } finally {
    await browser.close();
    app.kill();
    await services.stop();
  }
}

/** The median in milliseconds of the page's own thread, so that other programs on the machine don't count. */
async function measure(page: Page): Promise<number> {
  const workflow = new WorkflowPage(page);
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Performance.enable', { timeDomain: 'threadTicks' });
  await page.getByRole('button', { name: 'Loading' }).click();
  await workflow.type('Order number', '1234');

  const times: number[] = [];
  while (times.length < answers) {
    const option = page.getByText('Roll containers', { exact: true }).last();
    times.push(await workOf(devTools, option, () => workflow.field.waitFor()));
    await workflow.field.fill('12');
    times.push(await workOf(devTools, workflow.wayOn, () => workflow.field.waitFor({ state: 'detached' })));
  }
  times.sort((first, second) => first - second);
  return times[answers / 2] ?? Number.POSITIVE_INFINITY;
}

async function workOf(
  devTools: CDPSession,
  button: Locator,
  untilShown: () => Promise<void>,
): Promise<number> {
  await button.waitFor();
  // Looking for it among all the answers is not the app's work.
  const element = await button.elementHandle();
  const before = await readWork(devTools);
  await element?.evaluate((node) => (node as unknown as { click(): void }).click());
  await untilShown();
  return (await readWork(devTools)) - before;
}

async function readWork(devTools: CDPSession): Promise<number> {
  const { metrics } = await devTools.send('Performance.getMetrics');
  const own = metrics.filter(({ name }) => ownWork.includes(name));
  if (own.length !== ownWork.length) throw new Error('The browser does not tell what it has done');
  return own.reduce((sum, { value }) => sum + value, 0) * 1000;
}

async function untilServed(): Promise<void> {
  const end = Date.now() + 120_000;
  while (Date.now() < end) {
    const answer = await fetch(`http://localhost:${port}`).catch(() => undefined);
    if (answer?.ok) return;
    await new Promise((resolve) => setTimeout(resolve, 300));
  }
  throw new Error('The app is not served');
}
