import { expect, type Locator, type Page } from '@playwright/test';

/** The text in the middle, the colour of the arc, and the percentage of the ring that it covers. */
export type Ring = [figure: string, color: string | null, percent: number];

/** The driving and resting times of a driver of the fleet platform. */
export class ServiceTimesPage {
  constructor(private readonly page: Page) {}

  get cards(): Locator {
    return this.page.getByTestId(/^serviceTimeCard /);
  }

  get detail(): Locator {
    return this.page.getByTestId('serviceTimeDetail');
  }

  get banner(): Locator {
    return this.page.getByTestId('connectionAlertMessage').filter({ visible: true });
  }

  get hint(): Locator {
    return this.page.getByTestId('reorderHint');
  }

  card(id: string): Locator {
    return this.page.getByTestId(`serviceTimeCard ${id}`);
  }

  async open(): Promise<void> {
    await this.page.getByTestId('bottomNavigationServiceTimes').click();
  }

  /** Leaves the page and returns, which loads the times again. */
  async leaveAndReturn(): Promise<void> {
    await this.page.getByTestId('bottomNavigationActivityNavigator').click();
    await expect(this.page.getByTestId('TabsID')).toBeHidden();
    await this.open();
  }

  async openTab(name: string): Promise<void> {
    await this.page.getByTestId('TabsID').getByRole('tab', { name }).click();
  }

  /** Waits until the rings of the tab have this state, in the order of the cards. */
  async showsRings(rings: Ring[]): Promise<void> {
    const read = (cards: Element[]) =>
      cards.map((card) => {
        const arc = card.querySelector('circle[stroke-dasharray]');
        const size = (name: string) => Number.parseFloat(arc?.getAttribute(name) ?? '');
        const percent = arc
          ? Math.round(100 - (100 * (size('stroke-dashoffset') || 0)) / size('stroke-dasharray'))
          : 0;
        const value = card.querySelector('svg + div > div')?.textContent;
        return [value, arc?.getAttribute('stroke') ?? null, percent];
      });
    await expect.poll(() => this.cards.evaluateAll(read)).toEqual(rings);
  }
}
