import { expect, type Locator, type Page } from '@playwright/test';

export interface FileToSend {
  name: string;
  mimeType: string;
  buffer: Buffer;
}

/** The pages of the chat. Those behind the one on view stay open, so everything is looked for among the visible. */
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

  /** The line of a person in the list of conversations. */
  line(name: string): Locator {
    return this.part('conversationButton').filter({ hasText: name });
  }

  /** Found by its own words, and not by those that it quotes. */
  message(text: string | RegExp): Locator {
    const words = this.page.getByTestId('textBubbleMessageText').filter({ hasText: text });
    return this.part('chatMessage').filter({ has: words });
  }

  /** How far a message of the driver has come. */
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

  /** Leads to the page on which the files wait to be sent. */
  async attach(source: 'Gallery' | 'PDF', files: FileToSend[]): Promise<void> {
    await this.part('attachmentIcon').click();
    const isAsked = this.page.waitForEvent('filechooser');
    await this.page.getByRole('button', { name: source, exact: true }).click();
    await (await isAsked).setFiles(files);
    await this.part('imagePager').waitFor();
  }

  /** Holds the message until its options open. */
  async hold(text: string): Promise<void> {
    // A list that is still moving takes the message from under the finger.
    await expect(async () => {
      // On a busy machine they may have come late.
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

  /** The words of the messages that are drawn, from the top down. The list keeps them in an order of its own. */
  texts(): Promise<string[]> {
    return this.part('textBubbleMessageText').evaluateAll((nodes) =>
      nodes
        .sort((one, other) => one.getBoundingClientRect().top - other.getBoundingClientRect().top)
        .map(({ textContent }) => textContent ?? ''),
    );
  }

  /** How many pictures in there the browser could read. A small preview does not count. */
  async countPictures(place: Locator): Promise<number> {
    return place
      .locator('img')
      .evaluateAll(
        (images: HTMLImageElement[]) => images.filter(({ naturalWidth }) => naturalWidth >= 300).length,
      );
  }
}
