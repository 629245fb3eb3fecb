/*
 * Opens the start page and waits until it reports that the services are ready.
 */
import { expect, test } from '@playwright/test';

test('the app starts and finds its services', async ({ page }) => {
  await page.goto('/');
  await expect(page.getByText('Corvanta')).toBeVisible();
  await expect(page.getByText('The services are ready')).toBeVisible();
});
