import { chromium, type Locator, type Page } from '@playwright/test';
import { WorkflowPage } from '~/e2e/pages/WorkflowPage';
import { findBrowser } from '~/e2e/support/findBrowser';
import { startWork } from '~/e2e/support/startWork';
import { startServices } from '~/services/startServices';
import { median } from './support/median';
import { openApp } from './support/openApp';
import { watchOwnWork } from './support/ownWork';

const answers = 100;
const twoFrames = 2000 / 60;
const sizes = { phone: { width: 400, height: 800 }, tablet: { width: 1280, height: 800 } };

/** The work of a browser from the tap on an answer to the next question, on a path of 100 answers. */
export async function benchNextQuestion(): Promise<{ name: string; ratio: number; limit: number }[]> {
  const services = await startServices();
  const browser = await chromium.launch(await findBrowser());
  try {
    const figures = [];
    for (const [device, viewport] of Object.entries(sizes)) {
      const context = await openApp(browser, services, viewport);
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
    await services.stop();
  }
}

/** The median time in milliseconds on the page's main thread, without other programs on the machine. */
async function measure(page: Page): Promise<number> {
  const workflow = new WorkflowPage(page);
  const workOf = await watchOwnWork(page);
  const workOfTap = async (button: Locator, untilShown: () => Promise<void>) => {
    await button.waitFor();
    // Found beforehand, because searching among all the answers is not the app's work.
    const element = await button.elementHandle();
    return workOf(async () => {
      await element?.evaluate((node) => (node as unknown as { click(): void }).click());
      await untilShown();
    });
  };
  await page.getByRole('button', { name: 'Loading' }).click();
  await workflow.type('Order number', '1234');

  const times: number[] = [];
  while (times.length < answers) {
    const option = page.getByText('Roll containers', { exact: true }).last();
    times.push(await workOfTap(option, () => workflow.field.waitFor()));
    await workflow.field.fill('12');
    times.push(await workOfTap(workflow.wayOn, () => workflow.field.waitFor({ state: 'detached' })));
  }
  return median(times);
}
