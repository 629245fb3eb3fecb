/*
 * Walks through the chat screen by screen and has each one inspected through see. The stretches
 * build on each other: contacts leaves an empty conversation open, attachments fills it and
 * returns to the list, conversation and routeAndDeadSpot go on with another colleague, and
 * removals ends with the driver's own account gone. Messages from the other side are put in
 * through services.chat while the page is open.
 */
import type { Locator } from '@playwright/test';
import { dispatcherId, workshopId } from '../../services/chat/Organisation';
import { pdfDocument, yardPicture } from '../../services/demoFiles';
import { ChatPages, type FileToSend } from '../pages/ChatPages';
import { setNetwork } from '../support/network';
import { ben } from '../support/signInToChat';
import { expect } from '../support/test';
import { comesToRest, withoutHurry } from '../support/watchApp';
import { wheelTo } from './messageScreens';
import type { Tour } from './Tour';

/**
 * Names and widths differ, so the three can be told apart.
 */
const pictures = [400, 420, 440].map((width) => ({
  name: `yard-${width}.png`,
  mimeType: 'image/png',
  buffer: yardPicture(width, 300),
}));
const note = { name: 'CMR 4711.pdf', mimeType: 'application/pdf', buffer: pdfDocument(['CMR 4711']) };
const [dana, hanna, marek] = ['Dana Visser', 'Hanna Weber', 'Marek Kowalski'];

/** The list of conversations and a quote show only the beginning of a message. */
const beginnings = /^(Let me know|Good\. Bay 2)/;

/** Ends in a new, empty conversation. */
export async function contacts({ page, see, tap, shown, words }: Tour): Promise<void> {
  const chat = new ChatPages(page);
  await tap('bottomNavigationConversations', 'fab-messaging2point0.action.newChat');
  await see('chat, contacts', 'contactButton');
  await shown('ContactsSearchBar').fill('nobody');
  // see waits for something that appears; that the list has emptied needs a check of its own, or
  // the old contacts might still be there.
  await expect(chat.part('contactButton')).toHaveCount(0);
  await see('chat, no contact found', 'clearSearch');
  await shown('ContactsSearchBar').fill('hanna');
  await see('chat, contact found', 'searchHit');
  await tap('contactButton');
  await see(
    'chat, empty conversation',
    words('messaging2point0.message.info.startChat', 'Let’s start chatting'),
  );

  await tap('headerRightMenuID');
  await see('chat, menu', 'menuItemFavorites');
  await tap('menuItemFavorites');
  await see(
    'chat, no favourites',
    words('messaging2point0.message.info.noFavorites', 'You have not favorited any chat.'),
  );
  await chat.goBack();
  // The notice goes by itself, as the wait below shows, so the look at it happens inside
  // withoutHurry.
  await withoutHurry(page, async () => {
    await chat.chooseFromMenu('Unread');
    await see('chat, nothing to mark as unread', 'resultSnackBar');
  });
  // Otherwise the notice could still lie over the first screen of the next stretch.
  await shown('resultSnackBar').waitFor({ state: 'hidden' });
}

export async function attachments({ page, see, tap, words }: Tour): Promise<void> {
  const chat = new ChatPages(page);
  const pick = async (source: Locator, files: FileToSend[]) => {
    // The event comes during the click, so the wait has to begin before it. Awaiting it on this
    // line would block, since nothing has been clicked yet.
    const isAsked = page.waitForEvent('filechooser');
    await source.click();
    await (await isAsked).setFiles(files);
  };
  await tap('attachmentIcon');
  await see('chat, what to attach', words('messaging2point0.menu.gallery', 'Gallery'));
  await pick(words('messaging2point0.menu.gallery', 'Gallery'), pictures);
  await see('chat, pictures to send', 'imageCount');
  await chat.send('The gate is blocked');
  await chat.message('The gate is blocked').waitFor();
  await tap('attachmentIcon');
  await pick(words('messaging2point0.menu.pdf', 'PDF'), [note]);
  await see('chat, document to send', page.getByTestId('imagePager').getByTestId('pdfPreviewer'));
  await chat.send('The papers');
  await see('chat, attachments sent', chat.message('The papers'));
  // Sending must leave the driver in the same conversation, not in the preview or the list.
  await expect(chat.part('headerTitle')).toHaveText(hanna);
  await chat.goBack();
}

export async function conversation({ page, services, see, tap, shown, words }: Tour): Promise<void> {
  const chat = new ChatPages(page);
  await chat.open(dana);
  await see('chat, conversation', chat.message('Let me know'));
  await chat.hold('Let me know');
  await see('chat, options of a message', 'messageOptions');
  await words('messaging2point0.menu.reply', 'Reply').click();
  await chat.field.fill('Fine. I will leave here in ten minutes and be there at half past two.');
  await see('chat, writing a reply', 'replyViewId', beginnings);
  await tap('sendMessageButton');
  // The answer has to be in before the next step, because it would move the messages while one of
  // them is being held.
  await expect(chat.message('Thanks, noted')).toBeVisible();
  await chat.hold('Fine. I will');
  await withoutHurry(page, async () => {
    await words('messaging2point0.menu.addFavorite', 'Add to favorites').click();
    await see('chat, new favourite', 'setSnackBarOpen', beginnings);
  });
  await chat.chooseFromMenu('Favorites');
  await see('chat, favourites', shown('favoritesList').getByTestId('chatMessage'), beginnings);
  await chat.goBack();

  await chat.chooseFromMenu('Search');
  await shown('searchTextInput').fill('orange dock');
  await comesToRest(page);
  // A negative step scrolls up, towards older messages.
  await wheelTo(page, shown('textBubbleTextorange dock'), -200);
  await see('chat, search', 'clearSearch', beginnings);
  await chat.goBack();
  // The end of the search scrolls to the newest message. That has to be over before the driver scrolls up.
  const newest = chat.message('Thanks, noted');
  await expect(newest).toBeInViewport({ ratio: 0.99 });
  await comesToRest(page);
  const dock = chat.message('orange dock');
  await wheelTo(page, dock, -200);
  await dock.getByTestId('iconBtn').click();
  // The tap on the button must bring up the picture, which is opened on its own further down.
  await expect.poll(() => chat.countPictures(dock)).toBe(1);
  // Then the app knows that the driver is reading older messages.
  await comesToRest(page);
  // The mark for a new message out of sight can be seen only while the end of the conversation is
  // off the screen, so this has to hold before the message is sent.
  await expect(newest).not.toBeInViewport({ ratio: 0.8 });
  services.chat.send(dispatcherId, ben.id, 'Bestroute to the customer: 51.4416,5.4697');
  await see('chat, a new message out of sight', 'overlayActionId', beginnings);
  await dock.getByTestId('imageParentView').click();
  await see('chat, picture', 'previewPicture');
  await chat.goBack();
  // Goes to the message just received, whose link routeAndDeadSpot opens first.
  await tap('overlayActionId');
}

export async function routeAndDeadSpot({ page, services, see, tap, shown }: Tour): Promise<void> {
  const chat = new ChatPages(page);
  await chat.message('Bestroute').getByTestId('textBubbleLink').click();
  await see('chat, question before the route', 'ModalPopupDialog', beginnings);
  // Set before the route is asked for and good for one answer, so the first attempt fails and the
  // reload succeeds.
  services.switches.answerWith({ path: '/v2/api/tolmar/getRoute', status: 400, times: 1 });
  await tap('modalAction');
  await see('chat, route not to be fetched', 'errorStateView');
  await tap('reloadRoute');
  await see('chat, route', 'destination');
  await tap('closeButton');

  await chat.field.waitFor();
  await withoutHurry(page, async () => {
    await setNetwork(page, false);
    await see('chat, notice of a dead spot', 'messageSnackBar', beginnings);
  });
  await shown('messageSnackBar').waitFor({ state: 'hidden' });
  await chat.send('Running late');
  // A large step down, back to the newest message.
  await wheelTo(page, chat.message('Running late'), 5000);
  await see('chat, not sent', chat.message('Running late'), beginnings);
  await chat.goBack();
  await see('chat, conversations without network', 'connectionAlertMessage', beginnings);
  await setNetwork(page, true);
  // Waits for the other side's answer in the list, which cannot arrive without network; only then
  // is the stretch over.
  await expect(chat.line(dana)).toContainText('Understood.');
  await comesToRest(page);
}

/** A colleague writes and then leaves the company. After that the driver's own account is removed. */
export async function removals({ page, services, see, tap, words }: Tour): Promise<void> {
  const chat = new ChatPages(page);
  // The notice is looked for while the driver is away from the chat, so he leaves that tab before
  // the message is sent.
  await tap('bottomNavigationScheduleTab');
  await expect(chat.part('conversationList')).toBeHidden();
  await withoutHurry(page, async () => {
    services.chat.send(workshopId, ben.id, 'The part has come');
    await see('chat, notice', page.getByTestId('messageSnackBar').filter({ hasText: marek }));
    // Belongs inside the block too, because the button goes away with the notice.
    await tap('snackbarActionButton');
  });
  await chat.message('The part has come').waitFor();
  services.chat.removeUser(workshopId, '1');
  await see('chat, notice of a removed colleague', 'infoDialog');
  await tap('dialogActionButton');
  const nobody = words('messaging2point0.gdpr.userUnknown', 'User unknown');
  // The pattern names the one text that may be shortened on this screen.
  await see('chat, removed colleague', nobody, /^Benutzer unbekannt$/);
  // Comes last, because the stretches need the driver's account to chat with.
  services.chat.removeUser(ben.id);
  await see('chat, own account removed', words('messaging2point0.account.dialog.title', 'Account removed'));
}
