import type { Page } from '@playwright/test';

export class ActivitiesPage {
  constructor(private readonly page: Page) {}

  async isShown(): Promise<void> {
    await this.page.getByText('Start a new workflow').waitFor();
  }

  async start(activity: string): Promise<void> {
    await this.page.getByRole('button', { name: activity }).click();
  }

  /** Goes on with the workflow that was put aside. */
  async resume(): Promise<void> {
    await this.page.getByTestId('ongoingActivity').click();
  }

  async resumeRegistration(): Promise<void> {
    await this.page.getByTestId('ongoingRegistration').click();
  }
}
