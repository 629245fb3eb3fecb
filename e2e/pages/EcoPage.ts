/*
 * Reads the graded trips, their details and the rank, and moves between tabs and date ranges. The
 * getters return locators that are looked up anew at each use, so they stay valid while the list
 * grows or changes.
 */
import { expect, type Locator, type Page } from '@playwright/test';

/** The graded trips of a driver of the fleet platform, and the ranking. */
export class EcoPage {
  constructor(private readonly page: Page) {}

  get trips(): Locator {
    // The space in the pattern is part of the id: `scrollTo` finds a single trip by the same
    // prefix and its own id.
    return this.page.getByTestId(/^ecoTrip /);
  }

  get rank(): Locator {
    return this.page.getByTestId('rankRing');
  }

  get details(): Locator {
    return this.page.getByTestId('tripDetails');
  }

  get empty(): Locator {
    return this.page.getByTestId('ecoEmptyState');
  }

  indicator(key: string): Locator {
    return this.page.getByTestId(`kpiCard ${key}`);
  }

  async open(): Promise<void> {
    await this.page.getByTestId('bottomNavigationEcoReporting').click();
  }

  async openTab(name: string): Promise<void> {
    await this.page.getByTestId('ecoTabs').getByRole('tab', { name }).click();
  }

  async chooseRange(name: string): Promise<void> {
    await this.page.getByTestId('ecoFilterButton').click();
    await this.page.getByRole('radio', { name }).click();
    await this.page.getByTestId('sheetDoneButton').click();
    // Waits for the new range, so that later checks do not start while the old one is still named.
    await expect(this.page.getByTestId('ecoRange')).toHaveText(name);
  }

  /** Scrolls down and loads further pages until the trip is there. */
  async scrollTo(tripId: string): Promise<void> {
    // The height is read again on each try, because it grows with each loaded page. The short
    // timeout lets the next scroll follow soon.
    await expect(async () => {
      await this.page.getByTestId('EcoTripsList').evaluate((list) => {
        list.scrollTop = list.scrollHeight;
      });
      await expect(this.page.getByTestId(`ecoTrip ${tripId}`)).toBeVisible({ timeout: 500 });
    }).toPass();
  }

  async goBack(): Promise<void> {
    await this.page.getByTestId('leftComponent').click();
  }
}
