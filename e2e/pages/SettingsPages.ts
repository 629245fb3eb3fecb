import { expect, type Locator, type Page } from '@playwright/test';
import { wordsFor } from '../support/words';

export class SettingsPages {
  constructor(private readonly page: Page) {}

  get menuEntry(): Locator {
    return this.page.getByTestId('bottomNavigationSettings');
  }

  get title(): Locator {
    return this.page.getByTestId('centerComponent').filter({ visible: true });
  }

  async open(group?: 'ProfileScreen' | 'ServiceTimeSetting' | 'AppInfo'): Promise<void> {
    await this.menuEntry.click();
    if (group) await this.page.getByTestId(`setting-${group}`).click();
  }

  async goBack(): Promise<void> {
    await this.page.getByTestId('leftComponent').click();
  }

  async swipeToNextTab(): Promise<void> {
    const tabs = this.page.getByTestId('settingTabs');
    await tabs.hover();
    const { x, y } = await middleOf(tabs);
    await this.page.mouse.down();
    await this.page.mouse.move(x - 150, y, { steps: 10 });
    await this.page.mouse.up();
  }

  async chooseLanguage(code: string): Promise<void> {
    await this.page.getByTestId('languageRow').click();
    await this.page.getByTestId(`language-${code}`).click();
  }

  async switchCards(...cards: string[]): Promise<void> {
    await this.page.getByTestId('editItems').click();
    for (const card of cards) await this.page.getByTestId(`cardSwitch-${card}`).click();
    await this.page.getByTestId('closeSetting').click();
  }

  /** The ids of the cards from top to bottom. */
  cards(): Promise<string[]> {
    return this.page
      .getByTestId(/^dashboardItem-/)
      .evaluateAll((rows) =>
        rows
          .sort((one, other) => one.getBoundingClientRect().top - other.getBoundingClientRect().top)
          .map((row) => String(row.getAttribute('data-testid')).replace('dashboardItem-', '')),
      );
  }

  /** Drags a card. The finger moves a little while it waits for the card to be lifted. */
  async drag(card: string, onto: string): Promise<void> {
    const row = this.page.getByTestId(`dashboardItem-${card}`);
    const place = (await this.cards()).indexOf(onto);
    // `hover` waits until the rows do not move.
    await row.hover();
    const from = await middleOf(row);
    const to = await middleOf(this.page.getByTestId(`dashboardItem-${onto}`));
    const screen = await this.page.context().newCDPSession(this.page);
    const touch = (type: 'touchStart' | 'touchMove', y: number) =>
      screen.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x: from.x, y }] });
    await touch('touchStart', from.y);
    await touch('touchMove', from.y + 8);
    await expect(row).toHaveAttribute('aria-current', 'true');
    for (let step = 1; step <= 10; step++) await touch('touchMove', from.y + ((to.y - from.y) * step) / 10);
    await expect.poll(async () => (await this.cards()).indexOf(card)).toBe(place);
    await screen.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
    await expect(row).not.toHaveAttribute('aria-current');
    await screen.detach();
  }

  /** Takes a photo whose left half is red and whose right half is blue. */
  async takePhoto(): Promise<void> {
    const content = await this.page.evaluate(() => {
      const canvas = Object.assign(document.createElement('canvas'), { width: 800, height: 600 });
      const pen = canvas.getContext('2d') as CanvasRenderingContext2D;
      for (const [half, colour] of ['#f00', '#00f'].entries()) {
        pen.fillStyle = colour;
        pen.fillRect(half * 400, 0, 400, 600);
      }
      return canvas.toDataURL().split(',')[1] ?? '';
    });
    await this.page.getByTestId('pictureAction').click();
    const isAsked = this.page.waitForEvent('filechooser');
    await this.page.getByText(wordsFor('messagingPage.camera', 'Camera')).click();
    await (await isAsked).setFiles({
      name: 'me.png',
      mimeType: 'image/png',
      buffer: Buffer.from(content, 'base64'),
    });
    await this.page.getByTestId('cropView').waitFor();
  }

  /** Moves the photo down as far as possible below the square. */
  async showTopOfPhoto(): Promise<void> {
    const view = this.page.getByTestId('cropView');
    await view.hover();
    const { x, y } = await middleOf(view);
    await this.page.mouse.down();
    await this.page.mouse.move(x, y + 120, { steps: 12 });
    await this.page.mouse.up();
  }

  /** The proportions of the picture, and the share of its height from the top that is red. */
  readPicture(avatar: Locator): Promise<{ ratio: number; red: number }> {
    return avatar.locator('img').evaluate(async (picture: HTMLImageElement) => {
      await picture.decode();
      const pen = new OffscreenCanvas(1, 100).getContext('2d') as OffscreenCanvasRenderingContext2D;
      pen.drawImage(picture, 0, 0, 1, 100);
      const reds = pen.getImageData(0, 0, 1, 100).data.filter((_, index) => index % 4 === 0);
      return {
        ratio: picture.naturalWidth / picture.naturalHeight,
        red: reds.findIndex((red) => red < 128) / 100,
      };
    });
  }
}

async function middleOf(element: Locator): Promise<{ x: number; y: number }> {
  const box = await element.boundingBox();
  if (!box) throw new Error('It is not on view');
  return { x: box.x + box.width / 2, y: box.y + box.height / 2 };
}
