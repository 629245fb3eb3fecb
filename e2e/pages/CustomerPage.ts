import { expect, type Page } from '@playwright/test';
import { companyWords } from '../support/words';

/** The forms that a driver fills in at a customer: products, pallets, problems, documents and the signature. */
export class CustomerPage {
  constructor(private readonly page: Page) {}

  /** Types the barcode while the camera is open, as for a damaged label. */
  async typeBarcodeOfProduct(barcode: string): Promise<void> {
    await this.page.getByTestId('openScanner').click();
    await this.page.getByTestId('enterManually').click();
    await this.addBarcode(barcode);
    await this.page.getByTestId('closeScanner').click();
    await expect(this.page.getByTestId(`scanItem_${barcode}`).getByText('Done')).toBeVisible();
  }

  /** Adds a product that is not planned. The app asks the driver to confirm it. */
  async addUnplannedProduct(barcode: string): Promise<void> {
    await this.page.getByTestId('openScanner').click();
    await this.page.getByTestId('enterManually').click();
    await this.addBarcode(barcode);
    await this.page.getByRole('button', { name: 'Got it' }).click();
    await this.page.getByTestId('closeScanner').click();
    await expect(this.page.getByTestId(`scanItem_${barcode}`).getByText('Added')).toBeVisible();
  }

  async countPallets(type: number, loaded: number): Promise<void> {
    await this.page.getByTestId(`pallets_${type}_loaded`).fill(String(loaded));
  }

  async addPalletWithBarcode(type: string, barcode: string): Promise<void> {
    await this.page.getByTestId(`viewMore_${type}`).click();
    await this.page.getByTestId('addPallet').click();
    await this.page.getByText('Add item manually').click();
    await this.addBarcode(barcode);
    await expect(this.page.getByTestId(`pallet_${barcode}_loaded`)).toHaveValue('1');
    await this.page.getByTestId('actionBarDoneBtn').click();
  }

  async tick(item: string, comment: string): Promise<void> {
    await this.page.getByRole('checkbox', { name: item }).click();
    await this.page.getByPlaceholder('Type your comment').fill(comment);
  }

  async scanPage(kind: string, picture: Buffer): Promise<void> {
    await this.page.getByRole('button', { name: 'Scan Page' }).click();
    const isAsked = this.page.waitForEvent('filechooser');
    await this.page.getByText(kind, { exact: true }).last().click();
    await (await isAsked).setFiles({ name: 'page.png', mimeType: 'image/png', buffer: picture });
    await expect(this.page.getByText(`${kind} (1 page)`)).toBeVisible();
  }

  /** Turns the picture by a quarter to the left. An upright one is then wider than high. */
  async turnPicture(): Promise<void> {
    await this.page.getByTestId('thumbnail').click();
    const picture = this.page.getByRole('dialog').locator('img').first();
    const getRatio = () =>
      picture.evaluate(({ naturalWidth, naturalHeight }: HTMLImageElement) => naturalWidth / naturalHeight);
    await expect.poll(getRatio).toBeGreaterThan(0);
    const ratio = await getRatio();
    await this.page.getByTestId('previewRotateButton').click();
    await expect.poll(getRatio).toBeCloseTo(1 / ratio, 1);
    await this.page.getByTestId('previewCloseButton').click();
  }

  /** Opens the link in another page, and returns to the app. */
  async openLink(name: string, address: string): Promise<void> {
    const context = this.page.context();
    await context.route(address, (route) => route.fulfill({ body: name }));
    const isOpened = context.waitForEvent('page');
    await this.page.getByText(companyWords(name)).click();
    const opened = await isOpened;
    await expect(opened).toHaveURL(address);
    await opened.close();
  }

  /** Taps a link that the device cannot open, and closes the message about it. */
  async tryApp(name: string): Promise<void> {
    await this.page.getByText(name, { exact: true }).click();
    await this.page.getByTestId('noLinkAccept').click();
  }

  async sign(beforeSaving?: () => Promise<void>): Promise<void> {
    await this.page.getByTestId('signatureLink').click();
    const surface = this.page.getByTestId('drawingSurface');
    // `hover` waits until the surface accepts touches. Right after the tap, it is covered at the height of the link.
    await surface.hover({ position: { x: 40, y: 60 } });
    const { x = 0, y = 0 } = (await surface.boundingBox()) ?? {};
    await this.page.mouse.down();
    await this.page.mouse.move(x + 220, y + 160, { steps: 6 });
    await this.page.mouse.up();
    await beforeSaving?.();
    await this.page.getByTestId('saveSignature').click();
    await expect(this.page.getByTestId('signatureThumbnail')).toBeVisible();
  }

  private async addBarcode(barcode: string): Promise<void> {
    await this.page.getByTestId('manualBarcodeField').fill(barcode);
    await this.page.getByTestId('dialogActionButton').click();
  }
}
