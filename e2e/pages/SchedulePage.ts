import { expect, type Locator, type Page } from '@playwright/test';

/** The trips of a driver of the fleet platform, from the list down to a load carrier. */
export class SchedulePage {
  constructor(private readonly page: Page) {}

  get legs(): Locator {
    return this.page.getByTestId(/^LegListItem \d/);
  }

  get popup(): Locator {
    return this.page.getByTestId('scheduleLegUpdatePopup');
  }

  get legButton(): Locator {
    return this.page.getByTestId('startFinishLegButton');
  }

  /** The button on the card of the next stop. */
  get stopButton(): Locator {
    return this.page.getByTestId(/^startFinishMissionButton/).first();
  }

  /** The button on the page of an activity. */
  get actionButton(): Locator {
    return this.page.getByTestId('startFinishActionButton');
  }

  /** Only visible texts, because the pages below stay open. */
  text(text: string | RegExp): Locator {
    return this.page.getByText(text, { exact: true }).filter({ visible: true }).first();
  }

  leg(name: string): Locator {
    return this.legs.filter({ hasText: name });
  }

  async scrollToEnd(): Promise<void> {
    await this.legs.last().scrollIntoViewIfNeeded();
    await this.legs.last().hover();
    await this.page.mouse.wheel(0, 2000);
  }

  async open(): Promise<void> {
    await this.page.getByTestId('bottomNavigationScheduleTab').click();
  }

  async openTab(label: RegExp): Promise<void> {
    await this.page
      .getByTestId(/_tabs$/)
      .getByRole('tab', { name: label })
      .click();
  }

  async openActivities(leg: string): Promise<void> {
    await this.leg(leg).click();
    await this.openTab(/^Activities/);
  }

  async openAction(name: string): Promise<void> {
    await this.page
      .getByTestId(/^LegListItem-/)
      .getByText(name, { exact: true })
      .click();
  }

  async goBack(): Promise<void> {
    await this.page.getByTestId('leftComponent').click();
  }

  async confirmLeg(step: 'Start' | 'Finish'): Promise<void> {
    await this.confirm(this.legButton, step, 'modalStartFinishButton');
  }

  /** Uses the button of the stop by default. */
  async confirmAction(step: 'Start' | 'Finish', button = this.stopButton): Promise<void> {
    await this.confirm(button, step, 'startFinishActionConfirmBtn');
  }

  async resume(): Promise<void> {
    await this.page.getByRole('button', { name: 'Resume' }).click();
  }

  private async confirm(button: Locator, step: string, confirmation: string): Promise<void> {
    await expect(button).toContainText(step);
    await button.click();
    await this.page.getByTestId(confirmation).click();
    await expect(this.page.getByTestId(confirmation)).toBeHidden();
  }
}
