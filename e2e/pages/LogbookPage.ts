/*
 * Opens the logbook, changes its period of days and gives access to its rows.
 */
import type { Locator, Page } from '@playwright/test';

/** The activities of a driver of the older platform. */
export class LogbookPage {
  constructor(private readonly page: Page) {}

  /** Newest first. */
  get rows(): Locator {
    return this.page.getByTestId('activityRow');
  }

  get highlighted(): Locator {
    // `and` keeps a row only if it carries the mark itself, not if something inside it does.
    return this.rows.and(this.page.locator('[aria-current=true]'));
  }

  async open(): Promise<void> {
    await this.page.getByTestId('historyButton').click();
  }

  async changeDays(from: string, to: string): Promise<void> {
    await this.page.getByText(from).filter({ visible: true }).click();
    await this.page.getByText(to).filter({ visible: true }).click();
  }
}
