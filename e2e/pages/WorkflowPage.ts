import { expect, type Locator, type Page } from '@playwright/test';
import { companyWords, wordsFor } from '../support/words';

export class WorkflowPage {
  constructor(private readonly page: Page) {}

  get field(): Locator {
    return this.page.getByTestId('alphaNumericEntryField');
  }

  /** "Next" at a question, "Confirm" at the end, "Continue" in the overview of a phone. */
  get wayOn(): Locator {
    return this.page.getByTestId('confirmActionButton');
  }

  /** On a tablet the overview names the question too. */
  async isAsked(question: string): Promise<void> {
    await expect(this.page.getByText(companyWords(question)).last()).toBeVisible();
  }

  /** After `isAsked`: a second press that comes before the next step is a double tap, and does nothing. */
  async goOn(): Promise<void> {
    await this.wayOn.click();
  }

  /** The end of the workflow, which may take a moment to come. */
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

  /** Goes back to the question that was answered so. A tablet shows the overview beside it. */
  async edit(answer: string): Promise<void> {
    await this.openOverview();
    await this.overview.getByText(companyWords(answer)).click();
  }

  /** Each question with its answer. A phone then stands at the overview. */
  async lists(answers: string[]): Promise<void> {
    await this.openOverview();
    await expect(this.rows).toHaveText(answers);
  }

  /** From the question after an earlier one back to where the driver was. A tablet has its row beside it. */
  async endLookBack(): Promise<void> {
    const button = this.page.getByTestId('overviewActionButton');
    if (await button.isVisible()) await button.click();
    else await this.rows.and(this.page.locator('[aria-current="true"]')).click();
  }

  /** The option that is marked. */
  get chosen(): Locator {
    return this.options.and(this.page.locator('[aria-current="true"]'));
  }

  /** Leaves the earlier answer as it was. */
  async leaveEdit(waitingQuestion: string): Promise<void> {
    await this.openOverview();
    await this.overview.getByText(companyWords(waitingQuestion)).click();
  }

  /** What the question offers, and not the same words in the overview. */
  private get options(): Locator {
    return this.page.getByTestId(/^(searchableListItem|planningItem|stcLtcList)_/);
  }

  private get overview(): Locator {
    return this.page.getByTestId('overviewList');
  }

  private get rows(): Locator {
    return this.page.getByTestId(/^overviewRow_/);
  }

  /** The last answer leads there by itself, perhaps just as the road reaches for the button. */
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
