import { expect, type Locator, type Page } from '@playwright/test';

export interface FileToSend {
  name: string;
  mimeType: string;
  buffer: Buffer;
}

/** The pages of the chat. Earlier pages stay open, so only visible elements are used. */
export class ChatPages {
  constructor(readonly page: Page) {}

  part(testId: string): Locator {
    return this.page.getByTestId(testId).filter({ visible: true });
  }

  get tab(): Locator {
    return this.part('bottomNavigationConversations');
  }

  get field(): Locator {
    return this.part('messageTextField');
  }

  /** The row of a person in the list of conversations. */
  line(name: string): Locator {
    return this.part('conversationButton').filter({ hasText: name });
  }

  /** Finds a message by its own text, and not by that of its quote. */
  message(text: string | RegExp): Locator {
    const words = this.page.getByTestId('textBubbleMessageText').filter({ hasText: text });
    return this.part('chatMessage').filter({ has: words });
  }

  /** The delivery status of a message from the driver. */
  status(text: string): Locator {
    return this.message(text).getByTestId('messageStatus');
  }

  async open(name: string): Promise<void> {
    await this.line(name).click();
    await expect(this.part('headerTitle')).toHaveText(name);
  }

  async startChatWith(name: string): Promise<void> {
    await this.part('fab-messaging2point0.action.newChat').click();
    await this.part('contactButton').filter({ hasText: name }).click();
    await expect(this.part('headerTitle')).toHaveText(name);
  }

  async goBack(): Promise<void> {
    await this.part('leftComponent').click();
  }

  async send(text: string): Promise<void> {
    await this.field.fill(text);
    await this.part('sendMessageButton').click();
    await expect(this.field).toHaveValue('');
  }

  /** Opens the page on which the files can be sent. */
  async attach(source: 'Gallery' | 'PDF', files: FileToSend[]): Promise<void> {
    await this.part('attachmentIcon').click();
    const isAsked = this.page.waitForEvent('filechooser');
    await this.page.getByRole('button', { name: source, exact: true }).click();
    await (await isAsked).setFiles(files);
    await this.part('imagePager').waitFor();
  }

  /** Presses the message until its options open. */
  async hold(text: string): Promise<void> {
    // The press fails while the list is still moving, and is tried again.
    await expect(async () => {
      // On a busy machine, the options may open after the last try.
      if (await this.part('messageOptions').isVisible()) return;
      await this.message(text).getByTestId('textBubbleTime').hover();
      await this.page.mouse.down();
      await this.part('messageOptions')
        .waitFor({ timeout: 4000 })
        .finally(() => this.page.mouse.up());
    }).toPass();
  }

  async chooseOption(text: string, option: string): Promise<void> {
    await this.hold(text);
    await this.part('messageOptions').getByText(option).click();
  }

  async chooseFromMenu(entry: 'Favorites' | 'Unread' | 'Search'): Promise<void> {
    await this.part('headerRightMenuID').click();
    await this.part(`menuItem${entry}`).click();
  }

  /** The texts of the rendered messages from top to bottom. The document has them in another order. */
  texts(): Promise<string[]> {
    return this.part('textBubbleMessageText').evaluateAll((nodes) =>
      nodes
        .sort((one, other) => one.getBoundingClientRect().top - other.getBoundingClientRect().top)
        .map(({ textContent }) => textContent ?? ''),
    );
  }

  /** The number of pictures that the browser could read. Small previews do not count. */
  async countPictures(place: Locator): Promise<number> {
    return place
      .locator('img')
      .evaluateAll(
        (images: HTMLImageElement[]) => images.filter(({ naturalWidth }) => naturalWidth >= 300).length,
      );
  }
}
