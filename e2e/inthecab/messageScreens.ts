import type { Locator, Page } from '@playwright/test';
import { yardPicture } from '../../services/demoFiles';
import { MessagesPage } from '../pages/MessagesPage';
import { setNetwork } from '../support/network';
import { tractor } from '../support/plannedWork';
import { expect } from '../support/test';
import { comesToRest, withoutHurry } from '../support/watchApp';
import { companyWords } from '../support/words';
import type { Tour } from './Tour';

const question = 'Can you take two more pallets? The gate is at 52.0281, 5.1863';

export async function reading({ page, services, see, tap, words, openTab }: Tour): Promise<void> {
  const messages = new MessagesPage(page);
  await messages.menuEntry.click();
  await see('messages, none', words('messagingPage.messageEmptyState', 'No messages'));
  await openTab(1);
  await see('messages, no favourites', words('messagingPage.favoriteEmptyState', 'No favorites messages'));
  await tap('bottomNavigationDriverActivitiesModule');
  await expect(page.getByTestId('messagingMenuButton')).toBeHidden();
  services.dispatch.write(tractor.id, question);
  await see('messages, notice', 'newMessageDialog');
  await tap('dialogActionButton');
  await see('messages, a new one', 'messageBubble');

  await tap('textBubbleAction');
  await see('messages, options', words('messagingPage.deleteMessage', 'Delete message'));
  await words('messagingPage.readOutLoud', 'Read out loud').click();
  await see('messages, reading aloud', 'readOutLoudDialog');
  await tap('dialogActionButton', 'textBubbleAction');
  await withoutHurry(page, async () => {
    await words('messagingPage.addFavorite', 'Add to favorites').click();
    await see('messages, offer to undo', 'messagesSnackbar');
  });
  await expect(messages.snackbar).toBeHidden();
  await openTab(1);
  await see('messages, favourites', page.getByTestId('favoritesTab').getByTestId('messageBubble'));
  await openTab(0);
}

export async function writing({ page, isPhone, see, tap, shown, words }: Tour): Promise<void> {
  const messages = new MessagesPage(page);
  if (isPhone) await tap('newMessageButton');
  await messages.field.fill('Yes, there is room. See https://example.com/route');
  await messages.send();
  await see(
    'messages, addressee missing',
    words('messagingPage.addresseError', 'Please select your addressee.'),
  );
  await tap('selectButton');
  await see('messages, addressees', 'menuItemButton');
  await page.getByTestId('menuItemButton').filter({ hasText: 'Marta Jansen' }).click();

  await tap('attachButton');
  await see('messages, what to attach', words('messagingPage.scanDocument', 'Scan Document'));
  await words('messagingPage.scanDocument', 'Scan Document').click();
  const waybill = page.getByText(companyWords('Waybill'));
  await see('messages, kinds of document', waybill);
  const isAsked = page.waitForEvent('filechooser');
  await waybill.click();
  await (await isAsked).setFiles({ name: 'page.png', mimeType: 'image/png', buffer: yardPicture(400, 300) });
  await see('messages, draft with a page', 'thumbnail');
  await tap('thumbnail');
  await see('messages, preview of the page', 'previewCloseButton');
  await tap('previewCloseButton');
  await messages.send();
  await shown('textBubbleDelivered').waitFor();
  await see('messages, sent', 'textBubbleAttachment');
}

/** Searches the messages of earlier days, and ends in a dead spot. */
export async function searching({ page, services, see, tap, shown, words }: Tour): Promise<void> {
  const { dispatch } = services;
  const messages = new MessagesPage(page);
  const search = async (text: string) => {
    await shown('messageSearchField').fill(text);
    await shown('messageSearchField').press('Enter');
  };
  await tap('messagingMenuButton');
  await see('messages, menu', 'menuItemFindInMessages');
  await tap('menuItemFindInMessages');
  await search('pallets');
  await see('messages, search', 'clearMessageSearch');
  await withoutHurry(page, async () => {
    await search('nowhere');
    await see('messages, search without hits', 'messagesSnackbar');
  });
  await tap('endMessageSearch');

  // Two messages at noon of each day, so that the list looks the same at any time.
  const noon = (new Date().setHours(12, 0, 0, 0) - Date.UTC(2000, 0, 1)) / 1000;
  for (let stop = 0; stop < 12; stop++) {
    const Time = noon - (7 - Math.floor(stop / 2)) * 86_400 + stop * 60;
    const message = { Text: `Stop ${stop} is as planned.`, Status: 'READ', Time };
    dispatch.file(tractor.id, stop % 2 ? 'Outbox' : 'Inbox', message);
  }
  dispatch.sync(tractor.id);
  await messages.bubble('Stop 11 ').waitFor();
  await comesToRest(page);
  await wheelTo(page, messages.bubble('Stop 0 '), -5000);
  await see('messages, earlier days', 'scrollDownButton');
  await withoutHurry(page, async () => {
    dispatch.write(tractor.id, 'One more');
    await see('messages, a new one out of sight', 'messagesSnackbar');
  });
  await tap('scrollDownButton');
  await setNetwork(page, false);
  await see('messages, without network', words('messagingPage.connectionLostTitle', 'Connection lost'));
}

/**
 * Turns the wheel until the message is visible, because a list only renders messages near the screen. `step` is in
 * points, and negative for upwards.
 */
export async function wheelTo(page: Page, message: Locator, step: number): Promise<void> {
  await expect(async () => {
    if (!(await message.isVisible())) {
      await page.getByTestId('messageList').filter({ visible: true }).hover();
      await page.mouse.wheel(0, step);
      await comesToRest(page);
    }
    await message.scrollIntoViewIfNeeded({ timeout: 5000 });
  }).toPass();
}
