/*
 * Writes, sends, finds and handles a driver's messages. A message is put together in steps:
 * `write` fills the field, `chooseAddressee` and `attach` add to it, and only `send` lets it go.
 * None of these waits for the sent message, so the caller checks for it with `bubble`.
 */
import { expect, type Locator, type Page } from '@playwright/test';

export class MessagesPage {
  constructor(private readonly page: Page) {}

  get menuEntry(): Locator {
    return this.page.getByTestId('bottomNavigationMessaging');
  }

  get field(): Locator {
    return this.page.getByTestId('messageField');
  }

  get snackbar(): Locator {
    return this.page.getByTestId('messagesSnackbar');
  }

  /** Opens on any other page when a dispatcher writes. */
  get newMessageDialog(): Locator {
    return this.page.getByTestId('newMessageDialog');
  }

  bubble(text: string | RegExp): Locator {
    // A text matches in part and without regard to case, so a short one can find several bubbles.
    // Hidden bubbles are left out.
    return this.page.getByTestId('messageBubble').filter({ hasText: text, visible: true });
  }

  async open(): Promise<void> {
    await this.menuEntry.click();
    // The tab shows that the page has opened, so the next step can follow at once.
    await this.page.getByRole('tab', { name: 'Favorites' }).waitFor();
  }

  async showTab(name: 'Messages' | 'Favorites'): Promise<void> {
    await this.page.getByRole('tab', { name, exact: true }).click();
  }

  /** On a phone, the field is hidden until the driver taps the button. */
  async showField(): Promise<void> {
    // The button is tapped only while the field is hidden, so a second call changes nothing.
    if (!(await this.field.isVisible())) await this.page.getByTestId('newMessageButton').click();
  }

  async write(text: string): Promise<void> {
    await this.showField();
    await this.field.fill(text);
  }

  async chooseAddressee(name: string): Promise<void> {
    await this.page.getByTestId('selectAddressee').getByTestId('selectButton').click();
    await this.page.getByTestId('menuItemButton').filter({ hasText: name }).click();
  }

  /** `way` has the test ids that the driver taps after the paper clip. */
  async attach(picture: Buffer, ...way: string[]): Promise<void> {
    await this.page.getByTestId('attachButton').click();
    // The listener has to be there before the last tap opens the chooser, or the event would be
    // missed.
    const isAsked = this.page.waitForEvent('filechooser');
    // Takes the last match, as the same words may also stand earlier in the document.
    for (const choice of way) await this.page.getByText(choice, { exact: true }).last().click();
    await (await isAsked).setFiles({ name: 'picture.png', mimeType: 'image/png', buffer: picture });
    // The thumbnail shows that the app has taken the picture, so that `send` does not come too
    // early.
    await expect(this.page.getByTestId('thumbnail')).toBeVisible();
  }

  async send(): Promise<void> {
    await this.page.getByTestId('sendMessageButton').click();
  }

  async choose(text: string, option: string): Promise<void> {
    await this.bubble(text).getByTestId('textBubbleAction').click();
    await this.page.getByText(option, { exact: true }).click();
  }

  async search(text: string): Promise<void> {
    // The field may still be open from an earlier search, and then the menu is not needed.
    const field = this.page.getByTestId('messageSearchField');
    if (!(await field.isVisible())) {
      await this.page.getByTestId('messagingMenuButton').click();
      await this.page.getByText('Find in messages').click();
    }
    await field.fill(text);
    await field.press('Enter');
  }
}
