import type { Locator } from '@playwright/test';
import { ActivitiesPage } from './pages/ActivitiesPage';
import { EcoPage } from './pages/EcoPage';
import { WorkflowPage } from './pages/WorkflowPage';
import { enlargeLetters } from './support/letters';
import { signInWithVehicle } from './support/signInWithVehicle';
import { startWork } from './support/startWork';
import { expect, test } from './support/test';

test.skip(() => test.info().project.name !== 'phone', 'A tablet has space enough');

test('a small phone has space for the list of registrations beside an open workflow', async ({ page }) => {
  const workflow = new WorkflowPage(page);
  await startWork(page);
  await new ActivitiesPage(page).start('Loading');
  await workflow.isAsked('Order number');
  await workflow.saveAndLeave();
  await page.setViewportSize({ width: 320, height: 568 });
  await enlargeLetters(page, 1.6);

  await page.getByRole('tab', { name: 'Registrations' }).click();
  const registrations = page.getByTestId('qpActionListItem').filter({ visible: true });
  await expect(registrations).toHaveCount(2);
  for (const registration of await registrations.all())
    await expect(registration).toBeInViewport({ ratio: 1 });

  const history = page.getByTestId('historyButton');
  await expect(history).not.toBeInViewport({ ratio: 1 });
  await page.getByTestId('ongoingStatus').hover();
  await page.mouse.wheel(0, 500);
  await expect(history).toBeInViewport({ ratio: 1 });
});

/** Where the lines of text within an element are. */
const linesIn = (place: Locator) =>
  place.evaluate((element) => {
    const walker = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
    const range = document.createRange();
    const lines: DOMRect[] = [];
    while (walker.nextNode()) {
      range.selectNodeContents(walker.currentNode);
      lines.push(range.getBoundingClientRect());
    }
    return lines;
  });

test('the initials stay in their circle, and the numbers of a ring apart', async ({ page }) => {
  await signInWithVehicle(page);
  const eco = new EcoPage(page);
  await eco.open();
  await eco.openTab('Ranking');
  await eco.rank.waitFor();
  await enlargeLetters(page, 1.6);

  const [initials] = await linesIn(page.getByTestId('userAvatar'));
  expect(Math.hypot(initials!.width, initials!.height)).toBeLessThanOrEqual(40);
  const [rank, drivers] = await linesIn(eco.rank);
  expect(rank!.bottom).toBeLessThanOrEqual(drivers!.top);
});
