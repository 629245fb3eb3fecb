import type { Page } from '@playwright/test';

export class PrivacyPolicyPage {
  constructor(private readonly page: Page) {}

  async accept(): Promise<void> {
    await this.page.getByText('I have read the privacy policy').click();
    await this.page.getByRole('button', { name: 'Continue' }).click();
  }
}
