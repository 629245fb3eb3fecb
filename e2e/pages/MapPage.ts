import { expect, type Locator, type Page } from '@playwright/test';
import { wordsFor } from '../support/words';

/** The visible map of any screen. */
export class MapPage {
  constructor(private readonly page: Page) {}

  get map(): Locator {
    return this.page.getByTestId('mapview').filter({ visible: true });
  }

  get clusters(): Locator {
    return this.map.getByTestId('clusterMarker');
  }

  get directionMarks(): Locator {
    return this.map.getByTestId('directionMark');
  }

  /** The sheet with the selected activity of a fleet driver. */
  get details(): Locator {
    return this.page.getByTestId('activityDetails');
  }

  pins(activity: string): Locator {
    return this.map.getByTestId('activityMarker').and(this.page.getByLabel(activity, { exact: true }));
  }

  async open(): Promise<void> {
    await this.page.getByText(wordsFor('driverActivityPage.fabExtended', 'view map')).click();
  }

  async backToList(): Promise<void> {
    await this.page.getByText(wordsFor('driverActivityMapPage.fab', 'View list')).click();
  }

  /** Waits until the marker is on the map and does not move. */
  async comesToRestOn(marker: Locator): Promise<void> {
    await expect(marker).toBeInViewport();
    await marker.click({ trial: true });
  }

  async comment(text: string): Promise<void> {
    await this.page.getByTestId('BottomSheetAction').click();
    await this.page.getByRole('textbox').fill(text);
    await this.page.getByTestId('SaveBtn').click();
  }
}
