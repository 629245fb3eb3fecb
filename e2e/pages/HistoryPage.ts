import type { Locator, Page } from '@playwright/test';

/** The activities of a driver of the fleet platform, and the way to a new one. */
export class HistoryPage {
  constructor(private readonly page: Page) {}

  get tab(): Locator {
    return this.page.getByTestId('bottomNavigationActivityNavigator');
  }

  /** Newest first. */
  get activities(): Locator {
    return this.page.getByTestId(/^rowItemID_/);
  }

  get notice(): Locator {
    return this.page.getByTestId('activityStarted');
  }

  async choosePeriod(name: string): Promise<void> {
    await this.page.getByTestId('filterButton').click();
    await this.page.getByText(name, { exact: true }).click();
    await this.page.getByText('Done', { exact: true }).click();
  }

  async start(activity: string): Promise<void> {
    await this.page.getByTestId('AddActivityButtonView').click();
    await this.page.getByLabel(`Activity ${activity}`).click();
  }
}
