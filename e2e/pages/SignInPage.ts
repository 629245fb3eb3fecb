import type { Page } from '@playwright/test';

export class SignInPage {
  constructor(private readonly page: Page) {}

  async signIn(userName: string, password: string): Promise<void> {
    await this.page.getByTestId('email').fill(userName);
    await this.page.getByTestId('password').fill(password);
    await this.page.getByTestId('signIn').click();
  }
}
