import type { Page } from '@playwright/test';

export class LinkVehiclePage {
  constructor(private readonly page: Page) {}

  async link(vehicleCode: string): Promise<void> {
    await this.page.getByPlaceholder('Vehicle code').fill(vehicleCode);
    await this.page.getByRole('button', { name: 'Continue' }).click();
  }
}
