/*
 * Runs the chat between drivers, a dispatcher, a planner and a workshop, against a chat service
 * that lives in the test. The tests act on the page and check both what it shows and what the
 * service holds, and they also send messages and remove users directly on the service. Between
 * them they cover two phones at once, a dead spot with a killed app, many unread messages, a
 * change of driver, and faulty answers. History and messages that the app should find at its start
 * are written before `startWithChat`.
 */
import { writeHistory } from '../services/chat/chatRoutes';
import { dispatcherId, plannerId, workshopId } from '../services/chat/Organisation';
import { pdfDocument, yardPicture } from '../services/demoFiles';
import { ProfileCard } from './pages/ProfileCard';
import { leadToServices, setNetwork } from './support/network';
import { readStoredTexts } from './support/readDevice';
import { reopenApp } from './support/reopenApp';
import { ben, carla, signInToChat, startWithChat } from './support/signInToChat';
import { expect, test } from './support/test';
import { watchApp, withoutHurry } from './support/watchApp';

/**
 * The widths differ so that the service's messages show which picture is which, and in what order
 * they came.
 */
const pictures = [400, 420, 440].map((width) => ({
  name: `yard-${width}.png`,
  mimeType: 'image/png',
  buffer: yardPicture(width, 300),
}));
const note = { name: 'CMR 4711.pdf', mimeType: 'application/pdf', buffer: pdfDocument(['CMR 4711']) };
const [dana, marek, sofia] = ['Dana Visser', 'Marek Kowalski', 'Sofia Lindqvist'];
/**
 * The state of a message is read from this attribute: "Waiting", "Delivered" or "Read".
 */
const label = 'aria-label';

test('two drivers chat with each other', async ({ page, browser, services, viewport, baseURL }) => {
  // A context of its own keeps her storage and session apart from his. It is made by hand, so the
  // size of the window, the base address and the position have to be passed on to it.
  const herPhone = await browser.newContext({ viewport, baseURL, permissions: ['geolocation'] });
  await herPhone.setGeolocation({ latitude: 52.09, longitude: 5.12 });
  await leadToServices(herPhone, services);
  await watchApp(herPhone);
  // Her page is opened only after the context has been prepared, so that the preparation holds
  // from its first load.
  const [his, hers] = await Promise.all([
    startWithChat(page),
    startWithChat(await herPhone.newPage(), carla),
  ]);
  await expect(hers.line(dana).getByTestId('unreadCount')).toHaveText('2');

  await test.step('a new chat: delivered, announced on another page, and seen', async () => {
    // She has to be away from the chat, because this step is about the notice on another page.
    await hers.part('bottomNavigationActivityNavigator').click();
    await his.startChatWith(carla.name);
    await withoutHurry(hers.page, async () => {
      await his.send('Are you at the depot?');
      await expect(hers.part('messageSnackBar')).toContainText(/New message from\s+Ben Carter/);
      await hers.part('snackbarActionButton').click();
    });
    await expect(hers.part('headerTitle')).toHaveText(ben.name);
    // Opening the conversation from the notice is enough for his message to count as read.
    await expect(his.status('Are you at the depot?')).toHaveAttribute(label, 'Read');
  });

  await test.step('typing, and a reply', async () => {
    await hers.chooseOption('Are you at the depot?', 'Reply');
    await withoutHurry(hers.page, () =>
      withoutHurry(page, async () => {
        // Typed key by key and not sent, to bring up the typing sign on his side.
        await hers.field.pressSequentially('Ye');
        await expect(his.part('typing')).toBeVisible();
      }),
    );
    await hers.send('Yes, at gate 2');
    // A reply carries the text that it answers, so both are found in one message.
    await expect(his.message('Yes, at gate 2')).toContainText('Are you at the depot?');
    await expect(his.part('typing')).toBeHidden();
    // Back in the list, she leaves the next messages unread, and the counts below depend on that.
    await hers.goBack();
  });

  await test.step('pictures, a document, and a message that is recalled', async () => {
    // Text that is in the field when something is attached goes out with it as its caption.
    await his.field.fill('The gate is blocked');
    await his.attach('Gallery', pictures);
    await expect(his.part('imageCount')).toHaveText('1 of 3');
    await his.part('sendMessageButton').click();
    await expect(his.status('The gate is blocked')).toHaveAttribute(label, 'Delivered');
    await his.attach('PDF', [note]);
    await his.send('The papers');
    await his.send('Meant for somebody else');
    // Three pictures, the document and the last text make 5 unread messages. Recalling the text
    // leaves 4.
    await expect(hers.line(ben.name).getByTestId('unreadCount')).toHaveText('5');
    await his.chooseOption('Meant for somebody else', 'Recall message');
    await expect(his.message('Meant for somebody else')).toBeHidden();
    await expect(hers.line(ben.name).getByTestId('unreadCount')).toHaveText('4');

    await hers.open(ben.name);
    await expect(his.status('The gate is blocked')).toHaveAttribute(label, 'Read');
    await expect(hers.message('The papers')).toContainText('CMR 4711');
    await expect(hers.message('Meant for somebody else')).toBeHidden();
    const batch = hers.message('The gate is blocked');
    await batch.getByTestId('iconBtn').click();
    // The message shows two of its three pictures, and the pager below has them all.
    await expect.poll(() => hers.countPictures(batch)).toBe(2);
    await batch.getByTestId('imageIndex').first().click();
    await expect.poll(() => hers.countPictures(hers.part('imagePager'))).toBeGreaterThan(0);
    // The wheel turns what is under the pointer, so the pointer has to be over the pager first.
    // One width of the window is one picture further.
    await hers.part('imagePager').hover();
    await hers.page.mouse.wheel(viewport?.width ?? 0, 0);
    await expect(hers.part('imageCount')).toHaveText('2 of 3');
    await hers.goBack();
  });

  await test.step('a favourite, and the search', async () => {
    await his.chooseOption('Yes, at gate 2', 'Add to favorites');
    await expect(his.message('Yes, at gate 2').getByTestId('textBubbleFavorite')).toBeVisible();
    await his.chooseFromMenu('Favorites');
    // The list is compared as a whole, so nothing but the favourite may be in it.
    await expect.poll(() => his.texts()).toEqual(['Yes, at gate 2']);
    await his.chooseOption('Yes, at gate 2', 'Go to message');
    await expect(his.field).toBeVisible();
    await expect(his.message('Yes, at gate 2')).toBeInViewport();

    await his.chooseFromMenu('Search');
    await his.part('searchTextInput').fill('DEPOT');
    // The search ignores case: "DEPOT" finds "depot", and the marked part keeps the spelling of
    // the message.
    await expect(his.part('textBubbleTextdepot')).toBeInViewport();
    await his.goBack();
  });

  await test.step('a position opens the route preview', async () => {
    // The text has latitude before longitude, while the request has longitude first:
    // "51.4416,5.4697" becomes [5.4697, 51.4416].
    await his.send('Bestroute to the customer: 51.4416,5.4697');
    await hers.message('Bestroute').getByText('Open map').click();
    await hers.part('modalAction').click();
    // Both ends of the route have to be in view without moving the map.
    await expect(hers.part('start')).toBeInViewport();
    await expect(hers.part('destination')).toBeInViewport();
    const request = services.switches.arrived.find(({ url }) => url.endsWith('/getRoute'));
    expect(request?.body).toMatchObject({
      source: { coordinate: [5.12, 52.09] },
      destination: { coordinate: [5.4697, 51.4416] },
    });
    await hers.part('closeButton').click();
    // Closing the preview returns to the same place in the conversation, with the message almost
    // wholly in view.
    await expect(hers.message('Bestroute')).toBeInViewport({ ratio: 0.99 });
    await expect(his.status('Bestroute')).toHaveAttribute(label, 'Read');
    await expect(hers.part('overlayActionId')).toBeHidden();
    await hers.goBack();
    await expect(hers.line(ben.name)).toContainText('Bestroute');
    // She had the conversation open when the message came, so it never counts as unread in her
    // list.
    await expect(hers.line(ben.name).getByTestId('unreadCount')).toBeHidden();
  });
  await herPhone.close();
});

test('a driver reads and writes in a dead spot, the app is killed, and everything arrives once', async ({
  page,
  services,
}) => {
  // A long history and slow answers keep the loading busy, so that the steps below happen while it
  // still runs.
  writeHistory(services.chat, 'usr-1004', ben.id, 5000);
  services.switches.answerWith({ path: '/chat/getChatMessages', delay: 400 });
  const chat = await startWithChat(page);
  // The service holds its messages in a `Map`, which keeps the order of arrival. Skipping this
  // many later leaves just the new ones.
  const known = services.chat.messages.size;
  const asked = () => services.switches.arrived.filter(({ url }) => url === '/chat/getChatMessages').length;

  await chat.open(dana);
  const dock = chat.message('Use the orange dock');
  const deliveryNote = chat.message('For your first stop today');
  await expect(chat.message('Let me know if that works')).toBeInViewport();
  // Picture and document are fetched while there is a network. After the restart without one they
  // can only come from the device.
  await dock.getByTestId('iconBtn').click();
  await expect.poll(() => chat.countPictures(dock)).toBe(1);
  await deliveryNote.getByTestId('iconBtn').click();
  await expect(deliveryNote.getByTestId('downloadBtn')).toBeHidden();

  await setNetwork(page, false);
  await reopenApp(page);
  await chat.tab.click();
  await chat.open(dana);
  await dock.scrollIntoViewIfNeeded();
  await expect.poll(() => chat.countPictures(dock)).toBe(1);
  // The document opens in a page of its own. The wait is set up before the press, or that page
  // could be missed.
  const isOpened = page.context().waitForEvent('page');
  await deliveryNote.getByTestId('imageParentView').click();
  await (await isOpened).close();
  await chat.goBack();

  await chat.open(marek);
  await chat.send('The light is out');
  await chat.send('Both lights now');
  await chat.attach('Gallery', pictures);
  await chat.send('Like this');
  // This is left in the field as a draft, and the restart must not lose it.
  await chat.field.fill('Can I come');
  await chat.goBack();
  await chat.open(sofia);
  await chat.send('I will be late');
  // Without a network a message is shown at once, but as waiting.
  await expect(chat.status('I will be late')).toHaveAttribute(label, 'Waiting');

  await reopenApp(page);
  await chat.tab.click();
  await chat.open(marek);
  await expect(chat.status('Like this')).toHaveAttribute(label, 'Waiting');
  await expect(chat.field).toHaveValue('Can I come');
  // Taken before the network returns, so that at least two further requests for history have to
  // follow while the conversation is open.
  const askedBefore = asked();
  await setNetwork(page, true);
  await expect(chat.status('Like this')).toHaveAttribute(label, 'Delivered');
  // The open conversation stays, though the history of the others is still being loaded.
  await expect.poll(asked).toBeGreaterThan(askedBefore + 1);
  await chat.send('Can I come today?');
  await expect(chat.status('Can I come today?')).toHaveAttribute(label, 'Delivered');

  const arrived = [...services.chat.messages.values()].slice(known);
  // A picture has no text of its own here, so it is named by its width. The caption "Like this" is
  // therefore missing from the list. An additional entry would show a message sent twice, and the
  // messages to the workshop have to keep the order in which they were written.
  expect(arrived.map(({ to, body }) => [to, body.message || body.media?.width])).toEqual([
    [workshopId, 'The light is out'],
    [workshopId, 'Both lights now'],
    [workshopId, 400],
    [workshopId, 420],
    [workshopId, 440],
    [plannerId, 'I will be late'],
    [workshopId, 'Can I come today?'],
  ]);
  const shown = ['The light is out', 'Both lights now', 'Like this', 'Can I come today?'];
  // On the page the three pictures are one message under their caption, so the same conversation
  // ends in four texts.
  await expect.poll(async () => (await chat.texts()).slice(-4)).toEqual(shown);
});

test('more unread messages than fit on the screen open at the first, and the others stay unread', async ({
  page,
  services,
}) => {
  for (let number = 1; number <= 30; number++) services.chat.send('usr-1004', ben.id, `Stop ${number} of 30`);
  const chat = await startWithChat(page);
  await chat.open('Yusuf Demir');
  await expect(chat.message('Stop 1 of 30')).toBeInViewport();
  await expect(chat.part('newMessageHeader')).toBeInViewport();
  // Messages that were in view get status 2 at the service, and the first screen holds more than
  // two of them.
  await expect
    .poll(() => services.chat.between(ben.id, 'usr-1004').filter(({ status }) => status === 2).length)
    .toBeGreaterThan(2);
  await chat.goBack();
  // The pattern allows 10 to 29, so some of the 30 were read and at least ten are still unread.
  await expect(chat.line('Yusuf Demir').getByTestId('unreadCount')).toHaveText(/^[12]\d$/);

  await test.step('in the morning, too, when he opens the conversation before they have come', async () => {
    // The messages are sent while the app is cut off, so that it has to fetch them after the
    // conversation is opened.
    await setNetwork(page, false);
    const missed = Array.from({ length: 30 }, (_, index) =>
      services.chat.send(dispatcherId, ben.id, `Missed ${index + 1} of 30`),
    );
    await setNetwork(page, true);
    await chat.open(dana);
    await expect(chat.message('Missed 1 of 30')).toBeInViewport();
    // `send` returns the message that the service goes on to update, so its status can be watched
    // here.
    await expect.poll(() => missed[0]?.status).toBe(2);
    await chat.goBack();
    await expect(chat.line(dana).getByTestId('unreadCount')).toHaveText(/^[12]\d$/);
  });
});

test('the next driver on the phone finds nothing of the chat of the one before', async ({
  page,
  services,
}) => {
  services.chat.send('usr-1005', ben.id, 'Your pay rise is through');
  const chat = await startWithChat(page);
  await chat.open(dana);
  const dock = chat.message('Use the orange dock');
  await dock.getByTestId('iconBtn').click();
  await expect.poll(() => chat.countPictures(dock)).toBe(1);
  await dock.getByTestId('imageParentView').click();
  await expect(chat.part('previewPicture')).toBeVisible();
  // The token is the `mf` parameter of the first request for a picture. The path in the request is
  // relative, so a base is needed to parse it. Without such a request the result is null, and the
  // next check fails.
  const token = new URL(
    services.switches.arrived.find(({ url }) => url.startsWith('/chat/media/'))?.url ?? '',
    services.url,
  ).searchParams.get('mf');
  expect(token).toBeTruthy();
  // Waits until the log has been written, since an empty log would hold no token either.
  const holdsNoToken = async () => {
    const logs = () => readStoredTexts(page, 'files');
    await expect.poll(async () => (await logs()).includes('Messaging SDK')).toBe(true);
    expect((await logs()).includes(String(token))).toBe(false);
    expect((await readStoredTexts(page, 'values')).includes(String(token))).toBe(false);
  };
  await reopenApp(page);
  await chat.tab.click();
  await chat.open('Hanna Weber');
  await chat.chooseOption('Your pay rise', 'Add to favorites');
  await chat.send('Between us: thank you');
  await chat.goBack();
  // Shows that the conversation does reach the storage under this driver. Without that, its
  // absence after the sign-out would prove nothing.
  await expect.poll(() => readStoredTexts(page, 'values')).toContain('Between us');
  await holdsNoToken();

  const profile = new ProfileCard(page);
  await profile.open();
  await profile.signOutOfFleet();
  await signInToChat(page, carla);
  // The names are compared as a whole and in order, so the conversation with Hanna Weber must be
  // gone.
  await expect(chat.part('name')).toHaveText([dana, sofia, marek]);
  // The same partner is chosen again, because leftovers of the earlier conversation would turn up
  // here.
  await chat.startChatWith('Hanna Weber');
  await expect(page.getByText('Let’s start chatting')).toBeVisible();
  await chat.chooseFromMenu('Favorites');
  await expect(page.getByText('You have not favorited any chat.')).toBeVisible();
  expect(await readStoredTexts(page, 'values')).not.toMatch(/pay rise|Between us/);
  await holdsNoToken();
});

test('a refused registration, bad messages, an error page and removed users do no harm', async ({
  page,
  services,
}) => {
  const { chat: service, switches } = services;
  // The refusal is set before the chat starts, so the first registration already meets it. It
  // lasts until the normal answers are restored, and then Reload has to be enough.
  switches.answerWith({ path: '/chat/register', status: 500 });
  const chat = await startWithChat(page);
  await expect(page.getByText('An error occurred while loading.')).toBeVisible();
  switches.answerNormally();
  await page.getByRole('button', { name: 'Reload' }).click();
  await chat.open(marek);
  await expect(chat.message('Bay 2 is free')).toBeVisible();

  const twice = service.send(workshopId, ben.id, 'Said once');
  // Delivers a message a second time that the service has already sent. Further down it has to be
  // on the page once.
  service.devices.tell(ben.id, { ...service.view(twice, ben.id), msgType: 'receiveMessage' });
  service.send(workshopId, ben.id, { message_type: 'poll' });
  const { name, mimeType: type, buffer: bytes } = pictures[0] as (typeof pictures)[0];
  const file_url = service.keepFile(name, { owner: workshopId, msgId: 'odd', type, bytes });
  // The file name contains steps to other folders. The picture still has to be loaded and shown
  // like the others.
  const media = {
    caption: 'An odd name',
    thumb_image: yardPicture(40, 30).toString('base64'),
    fileName: '../../logs/stolen.png',
    file_url,
    width: 400,
    height: 300,
  };
  service.send(workshopId, ben.id, { message_type: 'image', media }, 'odd');
  const odd = chat.message('An odd name');
  await expect(odd).toBeVisible();
  await expect(chat.message('Said once')).toHaveCount(1);

  // An HTML page comes where a picture is expected. After this failure the button has to work
  // again.
  switches.answerWith({ path: '/chat/media/', status: 403, body: '<h1>Sign in</h1>' });
  await odd.getByTestId('iconBtn').click();
  // The normal answers may return only when the refusal has gone out, or the first press could
  // already succeed.
  await expect
    .poll(() => switches.arrived.some(({ status, answered }) => status === 403 && answered))
    .toBe(true);
  switches.answerNormally();
  await odd.getByTestId('iconBtn').click();
  await expect(odd.getByTestId('downloadBtn')).toBeHidden();
  await expect.poll(() => chat.countPictures(odd)).toBe(1);

  // The service receives the message, but its answer is lost.
  switches.answerWith({ path: '/chat/sendMessage', hangUp: 'after', times: 1 });
  await chat.send('Did you get this?');
  await expect(chat.status('Did you get this?')).toHaveAttribute(label, 'Delivered');
  // The app has to try again to reach "Delivered", and the service must still hold the message
  // just once.
  expect(
    service.between(ben.id, workshopId).filter(({ body }) => body.message === 'Did you get this?'),
  ).toHaveLength(1);

  service.removeUser(workshopId, '1');
  // The removal is announced in a dialog over the open conversation. Behind it the title changes
  // and the field for writing goes.
  await chat.part('dialogActionButton').click();
  await expect(chat.part('headerTitle')).toHaveText('User unknown');
  await expect(chat.field).toBeHidden();
  await chat.goBack();
  service.removeUser(dispatcherId, '2');
  // Two users are removed, but only one line says so: the conversation removed with '1' stays
  // under the new name, and the one removed with '2' leaves the list.
  await expect(chat.part('name')).toHaveText(['User unknown', sofia]);

  // When the driver himself is removed, confirming the dialog leads back to the sign-in.
  service.removeUser(ben.id);
  await expect(page.getByText('Account removed')).toBeVisible();
  await chat.part('dialogActionButton').click();
  await expect(page.getByTestId('signIn')).toBeVisible();
});
