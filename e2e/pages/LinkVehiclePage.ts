/*
 * Fills in the code of a vehicle and sends it, without waiting for the result.
 */
import type { Page } from '@playwright/test';

export class LinkVehiclePage {
  constructor(private readonly page: Page) {}

  async link(vehicleCode: string): Promise<void> {
    await this.page.getByTestId('vehicleCode').fill(vehicleCode);
    await this.page.getByTestId('linkVehicle').click();
  }
}
