import type { Locator, Page } from '@playwright/test';

export class SignInPage {
  constructor(private readonly page: Page) {}

  /** The reason above the fields why the driver is not signed in. */
  get notice(): Locator {
    return this.page.getByRole('alert').first();
  }

  get button(): Locator {
    return this.page.getByTestId('signIn');
  }

  async signIn(userName: string, password: string): Promise<void> {
    await this.page.getByTestId('email').fill(userName);
    await this.page.getByTestId('password').fill(password);
    await this.button.click();
  }
}
