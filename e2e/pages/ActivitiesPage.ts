/*
 * Opens the list of activities, starts one from it, or returns to work that was left open. The
 * text that offers a new workflow is the sign that the list is there.
 */
import type { Page } from '@playwright/test';
import { companyWords, wordsFor } from '../support/words';

export class ActivitiesPage {
  constructor(private readonly page: Page) {}

  async isShown(): Promise<void> {
    await this.page
      .getByText(wordsFor('driverActivityOverview.startNewWorkflow', 'Start a new workflow'))
      .waitFor();
  }

  async open(): Promise<void> {
    await this.page.getByTestId('bottomNavigationDriverActivitiesModule').click();
    await this.isShown();
  }

  /**
   * Returns right after the click, so the caller has to wait for the first question.
   */
  async start(activity: string): Promise<void> {
    await this.page.getByRole('button', { name: companyWords(activity, { exact: false }) }).click();
  }

  /** Continues the workflow that was put aside. */
  async resume(): Promise<void> {
    await this.page.getByTestId('ongoingActivity').click();
  }

  async resumeRegistration(): Promise<void> {
    await this.page.getByTestId('ongoingRegistration').click();
  }
}
