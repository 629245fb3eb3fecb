import type { Page } from '@playwright/test';
import { HistoryPage } from './pages/HistoryPage';
import { LinkVehiclePage } from './pages/LinkVehiclePage';
import { SignInPage } from './pages/SignInPage';
import { VehiclesPage } from './pages/VehiclesPage';
import { WorkflowPage } from './pages/WorkflowPage';
import { obstaclesOn } from './support/inspectScreen';
import { expect, test } from './support/test';

test.use({ viewport: { width: 360, height: 740 } });
test.skip(() => test.info().project.name !== 'phone', 'These roads bring their own, small screen');

const isClear = (page: Page) => expect.soft.poll(() => obstaclesOn(page)).toEqual([]);

async function acceptPolicy(page: Page, language: string): Promise<void> {
  await page.goto('/');
  const consent = page.getByTestId('privacyConfirmation');
  await expect(consent).toBeInViewport({ ratio: 1 });
  await expect(page.locator('html')).toHaveAttribute('lang', language);
  await isClear(page);
  await consent.click();
  await page.getByTestId('continue').click();
}

test.describe('in German', () => {
  test.use({ locale: 'de-DE' });

  test('everything up to the history can be seen, hit and read out', async ({ page }) => {
    await acceptPolicy(page, 'de');
    await page.getByTestId('languageButton').waitFor();
    await isClear(page);
    await new SignInPage(page).signIn('ben@corvanta.test', 'Trailers-2024');
    const vehicles = new VehiclesPage(page);
    await vehicles.openList();
    await page.getByTestId('vehicle-a-102').waitFor();
    await isClear(page);
    await vehicles.choose('a-102');
    await new HistoryPage(page).activities.first().waitFor();
    await isClear(page);
  });
});

test.describe('in Arabic', () => {
  test.use({ locale: 'ar' });

  test('a choice in Latin letters stands beside its mark', async ({ page }) => {
    await acceptPolicy(page, 'ar');
    await new SignInPage(page).signIn('anna@corvanta.test', 'Trucks-2024');
    await new LinkVehiclePage(page).link('123');
    const workflow = new WorkflowPage(page);
    await workflow.isAsked('Check your vehicle before you leave.');
    await workflow.goOn();
    await workflow.isAsked('Odometer');
    await isClear(page);
    await workflow.type('Odometer', '120500');

    const choice = page.getByRole('button', { name: 'Yes', exact: true });
    const mark = await choice.getByRole('radio').boundingBox();
    const wordsEnd = await choice.getByText('Yes').evaluate((words) => {
      const letters = document.createRange();
      letters.selectNodeContents(words);
      return letters.getBoundingClientRect().right;
    });
    expect(Math.abs(mark!.x - wordsEnd)).toBeLessThan(24);
    await isClear(page);
  });
});
