import type { Page } from '@playwright/test';

/** The driver closes the app and opens it again. By the time that he has the phone in his pocket all is saved. */
export async function reopenApp(page: Page): Promise<void> {
  await page.waitForTimeout(1500);
  await page.goto('about:blank');
  await page.goto('/');
}
