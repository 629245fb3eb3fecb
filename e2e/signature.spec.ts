import type { Page } from '@playwright/test';
import { readImages } from '../services/readAnswers';
import { CustomerPage } from './pages/CustomerPage';
import { WorkflowPage } from './pages/WorkflowPage';
import { startPlannedDay, tractor } from './support/plannedWork';
import { reopenApp } from './support/reopenApp';
import { expect, test } from './support/test';

/** The width of what is drawn in the picture of the signature, to its height. */
const readShape = (page: Page) =>
  page
    .getByTestId('signatureThumbnail')
    .locator('img')
    .evaluate(async (picture: HTMLImageElement) => {
      await picture.decode();
      const { naturalWidth: width, naturalHeight: height } = picture;
      const canvas = new OffscreenCanvas(width, height).getContext('2d')!;
      canvas.drawImage(picture, 0, 0);
      const isDark = (x: number, y: number) => canvas.getImageData(x, y, 1, 1).data[0]! < 128;
      const columns = [...Array(width).keys()];
      const rows = [...Array(height).keys()];
      const darkRows = rows.filter((y) => columns.some((x) => isDark(x, y)));
      const darkColumns = columns.filter((x) => darkRows.some((y) => isDark(x, y)));
      return (darkColumns.at(-1)! - darkColumns[0]!) / (darkRows.at(-1)! - darkRows[0]!);
    });

test('a signature is whole when the device turns before "Save", and outlasts the end of the app', async ({
  page,
  services,
}) => {
  const planning = await startPlannedDay(page, services, tractor);
  const workflow = new WorkflowPage(page);
  await planning.startPlace(120_640, 70);
  await workflow.type('How many crates?', '20');
  await workflow.isAsked('Let the customer sign');

  const { width, height } = page.viewportSize()!;
  let drawn = { width: 0, height: 0 };
  await new CustomerPage(page).sign(async () => {
    const paper = page.getByTestId('drawingSurface');
    drawn = (await paper.boundingBox())!;
    await paper.dragTo(paper, {
      sourcePosition: { x: 0, y: 0 },
      targetPosition: { x: drawn.width - 4, y: drawn.height - 4 },
    });
    await page.setViewportSize({ width: height, height: width });
    await expect.poll(async () => (await paper.boundingBox())?.width).not.toBe(drawn.width);
  });
  expect(await readShape(page)).toBeCloseTo(drawn.width / drawn.height, 1);

  await workflow.saveAndLeave();
  await reopenApp(page);
  await expect(page.getByTestId('signatureThumbnail')).toBeVisible();
  await workflow.goOn();
  await workflow.confirm();
  await expect.poll(() => [...readImages(services.switches.arrived).values()]).toMatchObject([{ count: 1 }]);
});
