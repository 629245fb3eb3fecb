import type { Page } from '@playwright/test';

export class PrivacyPolicyPage {
  constructor(private readonly page: Page) {}

  async accept(): Promise<void> {
    await this.page.getByTestId('privacyConfirmation').click();
    await this.page.getByTestId('continue').click();
  }
}
