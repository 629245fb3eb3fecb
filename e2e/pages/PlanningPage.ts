import { expect, type Locator, type Page } from '@playwright/test';

/** The planning of the older platform: its list, and the pages of trips, places and jobs. */
export class PlanningPage {
  constructor(private readonly page: Page) {}

  /** Only visible elements, because the pages below stay in the document. */
  private shown(testId: string): Locator {
    return this.page.getByTestId(testId).filter({ visible: true });
  }

  text(text: string | RegExp): Locator {
    return this.page.getByText(text).filter({ visible: true });
  }

  async followNotice(): Promise<void> {
    await expect(this.text("There's an update to your planning, please consult.")).toBeVisible();
    await this.page.getByRole('button', { name: 'Go to Planning' }).click();
  }

  /** Also works from another page of the planning. */
  async openList(): Promise<void> {
    await this.page.getByTestId('bottomNavigationPlanningModule').click();
    await expect(this.shown('planningPage')).toBeVisible();
  }

  trip(id: number): Locator {
    return this.shown(`trip_${id}`);
  }

  place(id: number): Locator {
    return this.shown(`place_${id}`);
  }

  /** "Start Activity" or "Workflow", on the card of the place or on its page. */
  buttonOf(placeId?: number): Locator {
    return placeId ? this.place(placeId).getByTestId('ButtonID') : this.shown('ButtonID');
  }

  get tripButton(): Locator {
    return this.shown('buttonID');
  }

  async openTab(name: string | RegExp): Promise<void> {
    await this.page.getByRole('tab', { name }).click();
  }

  async openPlace(id: number): Promise<void> {
    await this.place(id).getByTestId('placeLetter').click();
  }

  async goBack(): Promise<void> {
    await this.page.getByTestId('leftComponent').click();
  }

  async startTrip(): Promise<void> {
    await this.tripButton.click();
    await this.accept('Start trip');
    await expect(this.tripButton).toHaveText('Stop Trip');
  }

  async stopTrip(): Promise<void> {
    await this.tripButton.click();
    await this.accept('Stop trip');
  }

  async startPlace(mileage: number, placeId?: number): Promise<void> {
    await (await this.prepareStart(mileage, placeId)).click();
  }

  /** Prepares the start and returns the last button. */
  async prepareStart(mileage: number, placeId?: number): Promise<Locator> {
    await this.buttonOf(placeId).click();
    await this.accept('Start activity');
    await this.page.getByTestId('odoMeterEntry').fill(String(mileage));
    return this.page.getByRole('button', { name: 'Confirm' });
  }

  async cancel(): Promise<void> {
    await this.page.getByTestId('ActivityDialogMainView').getByRole('button', { name: 'Cancel' }).click();
  }

  private async accept(action: string): Promise<void> {
    await this.page.getByTestId('ActivityDialogMainView').getByRole('button', { name: action }).click();
  }

  /** A phone has a page for the map. A tablet has a strip that can fill the page. */
  async openMap(): Promise<void> {
    await this.shown('fab-View map').or(this.shown('fullScreenMap')).click();
  }

  async closeMap(): Promise<void> {
    await this.shown('fab-View details').or(this.shown('fullScreenMap')).click();
  }

  pin(placeId: number): Locator {
    return this.shown(`pin_${placeId}`);
  }
}
