import { expect, type Locator, type Page } from '@playwright/test';
import { companyWords, wordsFor } from '../support/words';

export class WorkflowPage {
  constructor(private readonly page: Page) {}

  get field(): Locator {
    return this.page.getByTestId('alphaNumericEntryField');
  }

  /** The button "Next" at a question, "Confirm" at the end, and "Continue" in the overview of a phone. */
  get wayOn(): Locator {
    return this.page.getByTestId('confirmActionButton');
  }

  /** The last match, because the overview of a tablet has the question too. */
  async isAsked(question: string): Promise<void> {
    await expect(this.page.getByText(companyWords(question)).last()).toBeVisible();
  }

  /** To be called after `isAsked`: a second press before the next step would count as a double tap and be ignored. */
  async goOn(): Promise<void> {
    await this.wayOn.click();
  }

  /** Confirms the workflow. Its end may appear a moment later. */
  async confirm(): Promise<void> {
    await this.wayOn.getByText(wordsFor('questionPath.actionBar.confirm', 'Confirm')).click();
  }

  async type(question: string, answer: string): Promise<void> {
    await this.isAsked(question);
    await this.field.fill(answer);
    await this.goOn();
  }

  async choose(question: string, answer: string): Promise<void> {
    await this.isAsked(question);
    await this.options.getByText(companyWords(answer)).click();
  }

  async addPicture(picture: Buffer): Promise<void> {
    const name = wordsFor('planningPage.workflow.setPicturesPage.addPicture', 'Add picture');
    await this.page.getByRole('button', { name }).click();
    const isAsked = this.page.waitForEvent('filechooser');
    await this.page
      .getByText(wordsFor('planningPage.workflow.setPicturesPage.bottomSheetGallery', 'Gallery'))
      .click();
    await (await isAsked).setFiles({ name: 'damage.png', mimeType: 'image/png', buffer: picture });
  }

  /** Opens the question with this answer. On a tablet the overview is always visible. */
  async edit(answer: string): Promise<void> {
    await this.openOverview();
    await this.overview.getByText(companyWords(answer)).click();
  }

  /** Checks the answers in the overview. On a phone the overview is then open. */
  async lists(answers: string[]): Promise<void> {
    await this.openOverview();
    await expect(this.rows).toHaveText(answers);
  }

  /** Returns from a question after an earlier one to the question that waits. A tablet has its row in the overview. */
  async endLookBack(): Promise<void> {
    const button = this.page.getByTestId('overviewActionButton');
    if (await button.isVisible()) await button.click();
    else await this.rows.and(this.page.locator('[aria-current="true"]')).click();
  }

  /** The marked option. */
  get chosen(): Locator {
    return this.options.and(this.page.locator('[aria-current="true"]'));
  }

  /** Leaves the earlier answer unchanged. */
  async leaveEdit(waitingQuestion: string): Promise<void> {
    await this.openOverview();
    await this.overview.getByText(companyWords(waitingQuestion)).click();
  }

  /** The options of the question, and not the same texts in the overview. */
  private get options(): Locator {
    return this.page.getByTestId(/^(searchableListItem|planningItem|stcLtcList)_/);
  }

  private get overview(): Locator {
    return this.page.getByTestId('overviewList');
  }

  private get rows(): Locator {
    return this.page.getByTestId(/^overviewRow_/);
  }

  /** Opens the overview. After the last answer it opens by itself, possibly just before the button is pressed. */
  private async openOverview(): Promise<void> {
    const button = this.page.getByTestId('overviewActionButton');
    await expect(async () => {
      if (await button.isVisible()) await button.click({ timeout: 5_000 });
      await this.overview.waitFor({ timeout: 5_000 });
    }).toPass();
  }

  async saveAndLeave(): Promise<void> {
    await this.page.getByTestId('leftModalButton').click();
    const name = wordsFor('questionPath.closeWorkflowPopup.saveButton', 'Save progress');
    await this.page.getByRole('button', { name }).click();
  }

  async discard(): Promise<void> {
    await this.page.getByTestId('leftModalButton').click();
    const name = wordsFor('questionPath.closeWorkflowPopup.discardButton', 'Discard');
    await this.page.getByRole('button', { name }).click();
  }
}
