import type { Page } from '@playwright/test';

/** Where a driver of the fleet platform chooses a vehicle. */
export class VehiclesPage {
  constructor(private readonly page: Page) {}

  /** A driver without a card for the tachograph goes on to the list. */
  async openList(): Promise<void> {
    await this.page.getByTestId('selectManually').click();
  }

  async search(licensePlate: string): Promise<void> {
    await this.page.getByTestId('searchField').fill(licensePlate);
  }

  async choose(assetId: string): Promise<void> {
    await this.page.getByTestId(`vehicle-${assetId}`).click();
  }
}
