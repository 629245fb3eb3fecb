import { readFileSync } from 'node:fs';
import type { RunningServices } from '../services/startServices';
import { MessagesPage } from './pages/MessagesPage';
import { setNetwork } from './support/network';
import { playVoice } from './support/playVoice';
import { reopenApp } from './support/reopenApp';
import { told } from './support/reports';
import { startWork } from './support/startWork';
import { expect, test } from './support/test';
import { withoutHurry } from './support/watchApp';
import { waveAway } from './support/waveAway';

const truck = 12;
const picture = readFileSync('assets/icon.png');

const sentTo = ({ switches }: RunningServices) =>
  switches.arrived.filter(({ url }) => url === '/v2/api/messages/send').map(({ body }) => body);

test('a driver and the dispatchers write to each other, also across a dead spot', async ({
  page,
  services,
}) => {
  const { dispatch, realTime } = services;
  const messages = new MessagesPage(page);
  const spoken = await playVoice(page);
  await startWork(page);
  await expect
    .poll(() => services.switches.arrived.map(({ url }) => url))
    .toContain('/v1/drivers/me/addressbook');

  const question =
    await test.step('a message finds him on another page, after some that are none', async () => {
      realTime.publish(truck, { Type: 'TextMessageDispatcher', Message: { Text: 'Without an id' } });
      realTime.publish(truck, { Type: 'TextMessageSync', Message: { CleanMessages: 1 } });
      realTime.publish(truck, { Type: 'TextMessageStatus', Message: null });
      const written = dispatch.write(truck, 'Can you take two more pallets at 52.0281, 5.1863?');
      await expect(messages.newMessageDialog).toContainText(written.Text);
      await page.getByTestId('readAloudButton').click();
      await expect.poll(() => spoken).toEqual([written.Text]);
      await expect(messages.newMessageDialog).toContainText('Playing..');
      await expect.poll(() => told(services, 'delivered')).toContain(written.ServerMsgId);
      expect(told(services, 'read')).toEqual([]);
      await page.getByText('Go to message').click();
      await expect(page.getByText('New messages')).toBeVisible();
      await expect.poll(() => told(services, 'read')).toEqual([written.ServerMsgId]);
      return written.ServerMsgId;
    });

  await test.step('he replies with a picture, and sees it delivered and read', async () => {
    await messages.choose('two more pallets', 'Reply to message');
    await expect(messages.field).toBeFocused();
    await messages.write('Yes, there is room');
    await messages.attach(picture, 'Gallery');
    await messages.send();
    await expect(page.getByText('Please select your addressee.')).toBeVisible();
    await messages.chooseAddressee('Marta Jansen');
    await messages.send();
    const reply = messages.bubble('Yes, there is room');
    await expect(reply.getByTestId('textBubbleDelivered')).toBeVisible();
    await expect(reply).toContainText('Marta Jansen');
    await expect(reply.getByTestId('textBubbleAttachment')).toBeVisible();
    expect(sentTo(services)).toMatchObject([
      {
        contactId: '7',
        docType: -1,
        attachments: [{ imageType: 1, imageFile: expect.stringMatching(/^\/9j\//) }],
      },
    ]);
    await expect.poll(() => told(services, 'replied')).toEqual([question]);
    dispatch.read(truck);
    await expect(reply.getByTestId('textBubbleRead')).toBeVisible();
  });

  await test.step('he keeps one message and deletes another, at the second try', async () => {
    const { ServerMsgId } = dispatch.write(truck, 'Sorry, wrong truck');
    await withoutHurry(page, async () => {
      await messages.choose('wrong truck', 'Delete message');
      await expect(messages.bubble('wrong truck')).toBeHidden();
      await messages.snackbar.getByText('undo').click();
    });
    await messages.choose('two more pallets', 'Add to favorites');
    await expect(messages.bubble('wrong truck')).toBeVisible();
    expect(told(services, 'deleted')).toEqual([]);
    await messages.choose('wrong truck', 'Delete message');
    await messages.showTab('Favorites');
    await expect(messages.bubble(/./)).toHaveText([/two more pallets/]);
    await expect.poll(() => told(services, 'deleted')).toEqual([ServerMsgId]);
    await messages.choose('two more pallets', 'Read out loud');
    await expect.poll(() => spoken).toHaveLength(2);
    await page.getByText('Close', { exact: true }).click();
    await messages.showTab('Messages');
  });

  await test.step('what he scans in a dead spot arrives once, though the app was ended', async () => {
    await setNetwork(page, false);
    await expect(page.getByText('Connection lost')).toBeVisible();
    await messages.write('Signed by the customer');
    await messages.chooseAddressee('All Dispatchers');
    await messages.attach(picture, 'Scan Document', 'Waybill');
    await messages.send();
    await expect(messages.bubble('Signed by')).toContainText('Sending');
    await messages.choose('two more pallets', 'Delete message');
    await expect(messages.bubble('two more pallets')).toBeHidden();
    await reopenApp(page);
    await messages.open();
    await expect(messages.bubble('Signed by')).toContainText('Sending');
    expect(sentTo(services)).toHaveLength(1);

    dispatch.file(truck, 'Inbox', { Text: 'Written while the app was closed' });
    await setNetwork(page, true);
    await expect(messages.bubble('while the app was closed')).toBeVisible();
    await expect(messages.bubble('Signed by').getByTestId('textBubbleDelivered')).toHaveCount(1);
    await expect(messages.bubble('Signed by')).toHaveCount(1);
    await expect.poll(() => told(services, 'deleted')).toContain(question);
    await expect(messages.bubble('two more pallets')).toHaveCount(0);
    expect(sentTo(services).slice(1)).toMatchObject([
      { contactId: '0', docType: 1, attachments: [{ imageType: 1 }] },
    ]);
  });
});

test('a driver finds his way through two thousand messages', async ({ page, services }) => {
  const { dispatch } = services;
  const messages = new MessagesPage(page);
  const now = Math.floor((Date.now() - Date.UTC(2000, 0, 1)) / 1000);
  const ids = Array.from({ length: 2000 }, (_, index) => {
    const Text = `Stop ${index}: ${index % 900 === 50 ? 'gate code (4711)' : 'as planned. '.repeat(1 + (index % 7))}`;
    const Status = index < 1970 ? 'READ' : 'DELIVERED';
    const box = index < 1970 && index % 3 === 0 ? 'Outbox' : 'Inbox';
    return dispatch.file(truck, box, { Text, Status, Time: now - (2000 - index) * 1800 }).ServerMsgId;
  });
  const stop = (index: number) => messages.bubble(`Stop ${index}:`);
  await waveAway(messages.newMessageDialog.getByText('Cancel'));
  await startWork(page);

  await test.step('he begins at the first unread one, and only what he has seen counts as read', async () => {
    await expect(messages.menuEntry).toContainText('30');
    await messages.open();
    await expect(stop(1970)).toBeInViewport();
    await expect(page.getByText('New messages')).toBeInViewport();
    await page.getByTestId('scrollDownButton').click();
    await expect.poll(() => told(services, 'read')).toContain(ids[1971]);
    expect(told(services, 'read')).not.toContain(ids[1990]);

    const { ServerMsgId } = await withoutHurry(page, async () => {
      const written = dispatch.write(truck, 'One more');
      await expect(messages.snackbar).toContainText('new message.');
      return written;
    });
    await page.getByTestId('messageList').hover();
    await expect(async () => {
      await page.mouse.wheel(0, 5000);
      await expect(messages.bubble('One more')).toBeInViewport({ timeout: 500 });
    }).toPass();
    await expect.poll(() => told(services, 'read').sort()).toEqual([...ids.slice(1970), ServerMsgId]);
    await expect(page.getByTestId('scrollDownButton')).toBeHidden();
    const last = dispatch.write(truck, 'And the last');
    await expect(messages.bubble('And the last')).toBeInViewport();
    await expect.poll(() => told(services, 'read')).toContain(last.ServerMsgId);
  });

  await test.step('the search leads from hit to hit', async () => {
    await withoutHurry(page, async () => {
      await messages.search('nowhere');
      await expect(messages.snackbar).toHaveText('Not Found');
    });
    await messages.search('CODE (');
    for (const index of [1850, 950]) {
      await expect(stop(index)).toBeInViewport();
      await page.getByTestId('olderHit').click();
    }
    await expect(stop(50)).toBeInViewport();
    await expect(page.getByTestId('olderHit')).toBeDisabled();
    await page.getByTestId('endMessageSearch').click();
  });

  await test.step('a favourite leads back to its place', async () => {
    await messages.choose('Stop 50:', 'Add to favorites');
    await messages.showTab('Favorites');
    await messages.choose('Stop 50:', 'Go to Message');
    await expect(stop(51)).toBeInViewport();
    await page.getByTestId('scrollDownButton').click();
    await expect(messages.bubble('And the last')).toBeInViewport();
  });
});

test('short messages that stand whole on view count as read, also when they come in a row', async ({
  page,
  services,
}) => {
  const { dispatch } = services;
  const messages = new MessagesPage(page);
  const now = Math.floor((Date.now() - Date.UTC(2000, 0, 1)) / 1000);
  const file = (Text: string, index: number, Status: string) =>
    dispatch.file(truck, 'Inbox', { Text, Status, Time: now - 100 + index }).ServerMsgId;
  await startWork(page);
  for (let index = 0; index < 20; index += 1) file(`Stop ${index}`, index, 'READ');
  const ids = ['Wait', 'Gate 4', 'Go'].map((text, index) => file(text, 20 + index, 'DELIVERED'));
  await waveAway(messages.newMessageDialog.getByText('Cancel'));
  await reopenApp(page);
  await messages.open();
  // The list opens with the oldest unread message at its lower edge. Each round scrolls one of them fully into view.
  for (const [index, text] of ['Wait', 'Gate 4', 'Go'].entries()) {
    const end = await page.getByTestId('messageList').evaluate((list) => list.getBoundingClientRect().bottom);
    await page.getByTestId('messageList').hover();
    const { y, height } = (await messages.bubble(text).boundingBox())!;
    await page.mouse.wheel(0, Math.max(0, Math.ceil(y + height - end) + 1));
    await expect(messages.bubble(text)).toBeInViewport({ ratio: 1 });
    await expect.poll(() => told(services, 'read').sort()).toEqual(ids.slice(0, index + 1));
  }
  for (let round = 0; round < 3; round += 1) {
    for (const text of ['Dock 1', 'No, 2', 'Now']) ids.push(dispatch.write(truck, text).ServerMsgId);
    await expect(messages.bubble('Now').nth(round)).toBeInViewport({ ratio: 1 });
    await expect.poll(() => told(services, 'read').sort()).toEqual(ids);
  }
  await expect(messages.menuEntry).not.toContainText(/\d/);
});
