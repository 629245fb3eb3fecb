import type { Page } from '@playwright/test';

/** The page on which a driver of the fleet platform chooses a vehicle. */
export class VehiclesPage {
  constructor(private readonly page: Page) {}

  /** Opens the list, for a driver without a card in the tachograph. */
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
