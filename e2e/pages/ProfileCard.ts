import type { Locator, Page } from '@playwright/test';

/** The card that opens from the driver's picture in the header. */
export class ProfileCard {
  constructor(private readonly page: Page) {}

  get card(): Locator {
    return this.page.getByTestId('profileSignOutCard');
  }

  async isReachable(): Promise<void> {
    await this.page.getByTestId('userAvatar').waitFor();
  }

  async open(): Promise<void> {
    await this.page.getByTestId('userAvatar').click();
  }

  async switchVehicle(): Promise<void> {
    await this.page.getByTestId('switch').click();
  }

  async signOut(): Promise<void> {
    await this.page.getByTestId('signout').click();
  }

  /** After the sign-out of a fleet driver the app restarts. Waits for that, because typed text would be lost. */
  async signOutOfFleet(): Promise<void> {
    const isRestarted = this.page.waitForEvent('load');
    await this.signOut();
    await isRestarted;
  }
}
