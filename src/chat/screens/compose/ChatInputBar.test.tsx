import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { press, pressText } from '@/core/screens/testing/press';
import { documentPicker } from '@/platform/capture/documentPicker.node';
import { lostPictures } from '@/platform/capture/lostPictures.node';
import { media } from '@/platform/capture/media.node';
import { shownDialogs } from '@/platform/screen/dialogs.node';
import { dispatchConversationDetailsFromID } from '../list/openConversation';
import { showChatPage } from '../parts/chatStack';
import {
  anna,
  chat,
  dana,
  longPress,
  message,
  navigation,
  pass,
  row,
  showConversation,
  textsOf,
  type,
  until,
} from '../testing/showChat';

const field = () =>
  screen.getAllByTestId<HTMLTextAreaElement>('messageTextField').at(-1) as HTMLTextAreaElement;
const pressLast = (testId: string) =>
  act(async () => void fireEvent.click(screen.getAllByTestId(testId).at(-1) as HTMLElement));
const photo = (name: string, size = 1000) => ({
  uri: name,
  name,
  size,
  width: 4,
  height: 3,
  mime: 'image/jpeg',
});

async function attach(source: string, title: string) {
  await press('attachmentIcon');
  await pressText(source);
  await pass(700);
  await until(() => expect(textsOf('centerComponent')).toEqual([title]));
}

/** Goes to another conversation of the list. Gives its title and what is typed there. */
async function change(index: number) {
  await press('leftComponent');
  await pass(1000);
  await act(
    async () => void fireEvent.click(screen.getAllByTestId('conversationButton')[index] as HTMLElement),
  );
  await pass(1000);
  return [textsOf('headerTitle'), field().value];
}

test('a text goes trimmed and once, with the message that it answers; blanks do not go', async () => {
  const service = await showConversation([message(1)]);
  await type('messageTextField', ' \n');
  expect(field().value).toBe('');
  await type('messageTextField', 'x ');
  await type('messageTextField', ' ');
  await press('sendMessageButton');
  await longPress('Text 1');
  await pressText('Reply');
  expect(textsOf('userNameId')).toEqual([dana.name]);

  const storing = Promise.withResolvers<undefined>();
  service.sendMessage.mockReturnValue(storing.promise);
  await type('messageTextField', ' On my way ');
  await press('sendMessageButton');
  await press('sendMessageButton');
  await type('messageTextField', ' On my way Now');
  await act(async () => storing.resolve(undefined));

  const [[request, isStored, isLive] = [], ...more] = service.sendMessage.mock.calls;
  expect(request).toMatchObject({
    id: dana.id,
    text: 'On my way',
    reply: 'm1',
    status: 3,
    referenceId: request?.msgId,
  });
  expect([isStored, isLive, more]).toEqual([false, true, []]);
  expect(field().value).toBe('Now');
  expect(chat().replyDraftMessages).toEqual([]);
});

test('a text that could not be stored stays in the field, and the driver is told', async () => {
  const service = await showConversation();
  service.sendMessage.mockRejectedValue(new Error('The disk is full'));
  await type('messageTextField', 'On my way');
  await press('sendMessageButton');
  expect(field().value).toBe('On my way');
  expect(shownDialogs.at(-1)?.title).toBe('The message was not sent. Please try again');
});

test('typing is told from the second letter, and its end after a pause or when the driver leaves', async () => {
  const service = await showConversation();
  const told = () => service.updateTyping.mock.calls.map(([{ jid, typing }]) => `${jid} ${typing}`);
  await type('messageTextField', 'O');
  expect(told()).toEqual([]);
  await type('messageTextField', 'On');
  await pass(2999);
  expect(told()).toEqual(['dana@localhost true']);
  await pass(5000);
  await type('messageTextField', 'On m');
  await press('leftComponent');
  await pass(1000);
  expect(told().slice(1)).toEqual(['dana@localhost false', 'dana@localhost true', 'dana@localhost false']);
});

test('a photo that was taken when the system ended the app is there when its conversation is opened again', async () => {
  Object.assign(lostPictures, { owner: `chat ${dana.id}`, pictures: [photo('seal')] });
  await showConversation();
  await until(() => expect(textsOf('centerComponent')).toEqual(['Send pictures']));
});

test('pictures are looked through, removed and added, and go with the typed text as one batch', async () => {
  const service = await showConversation();
  await type('messageTextField', 'Damage');
  media.pictures = [photo('a'), photo('b')];
  await attach('Gallery', 'Send pictures');
  expect(textsOf('imageCount')).toEqual(['1 of 2']);
  await press('removePicture');
  expect(screen.queryByTestId('removePicture')).toBeNull();
  media.pictures = [photo('c')];
  await pressLast('attachmentIcon');
  const storing = Promise.withResolvers<undefined>();
  service.sendMessage.mockReturnValue(storing.promise);
  await pressLast('sendMessageButton');

  await vi.waitFor(() => expect(service.sendMessage).toHaveBeenCalledOnce());
  expect(field().readOnly).toBe(true);
  await act(async () => storing.resolve(undefined));
  const request = service.sendMessage.mock.calls[0]?.[0];
  expect(request?.images.map(({ name, fileOptions }) => [name, fileOptions.caption])).toEqual([
    ['b', ''],
    ['c', 'Damage'],
  ]);
  expect(request?.referenceId).toBe(request?.images[0]?.fileOptions.groupId);
  await pass(1000);
  expect([textsOf('headerTitle'), field().value]).toEqual([[dana.name], '']);
});

test('what is typed outlives a cancelled send page and a look into another conversation, and stays out of that', async () => {
  await showConversation([], { groups: [row(dana.id), row(anna.id)] });
  await type('messageTextField', 'Damage');
  media.pictures = [photo('a')];
  await attach('Camera', 'Send pictures');
  expect(field().value).toBe('Damage');
  await act(async () => void fireEvent.change(field(), { target: { value: 'Damage at the door' } }));
  media.pictures = [];
  await press('leftComponent');
  await pass(1000);
  expect([textsOf('headerTitle'), field().value]).toEqual([[dana.name], 'Damage at the door']);

  expect(await change(1)).toEqual([[anna.name], '']);
  expect(await change(0)).toEqual([[dana.name], 'Damage at the door']);
});

test('a text whose message was stored right before the app ended no longer stands in the field', async () => {
  const messages = [message(1)];
  const service = await showConversation(messages, { groups: [row(dana.id), row(anna.id)] });
  service.sendMessage.mockReturnValue(new Promise(() => undefined));
  await type('messageTextField', 'Damage');
  await press('sendMessageButton');
  expect(await change(1)).toEqual([[anna.name], '']);
  expect(await change(0)).toEqual([[dana.name], 'Damage']);
  messages.push({ ...message(2), msg_id: service.sendMessage.mock.calls[0]?.[0].msgId ?? '' });
  await change(1);
  expect(await change(0)).toEqual([[dana.name], '']);
});

test('pictures wait for one more that a slow phone is still taking in', async () => {
  const service = await showConversation();
  media.pictures = [photo('a')];
  await attach('Gallery', 'Send pictures');
  const { promise, resolve } = Promise.withResolvers<(typeof media)['pictures']>();
  media.pictures = promise as never;
  await pressLast('attachmentIcon');
  await pressLast('sendMessageButton');
  await act(async () => resolve([photo('b')]));
  await until(() => expect(textsOf('imageCount')).toEqual(['1 of 2']));
  await pressLast('sendMessageButton');
  await vi.waitFor(() => expect(service.sendMessage).toHaveBeenCalled());
  expect(service.sendMessage.mock.calls.map(([{ images }]) => images.map(({ name }) => name))).toEqual([
    ['a', 'b'],
  ]);
});

test('a photo that comes when another conversation is open waits for its own', async () => {
  await showConversation([], { groups: [row(dana.id), row(anna.id)] });
  const { promise, resolve } = Promise.withResolvers<(typeof media)['pictures']>();
  media.pictures = promise as never;
  await press('attachmentIcon');
  await pressText('Camera');
  await pass(700);
  await change(1);
  await act(async () => resolve([photo('a')]));
  await pass(1000);
  expect([textsOf('headerTitle'), textsOf('centerComponent')]).toEqual([[anna.name], []]);
  await change(0);
  await until(() => expect(textsOf('centerComponent')).toEqual(['Send pictures']));
});

test('pictures that are chosen but not sent wait for the driver who opens another conversation, and sent ones do not', async () => {
  const service = await showConversation([], { groups: [row(dana.id), row(anna.id)] });
  const change = async (id: string) => {
    await act(async () => {
      dispatchConversationDetailsFromID(row(id));
      showChatPage(navigation.current as never);
    });
    await pass(1000);
  };
  media.pictures = [photo('a'), photo('b')];
  await attach('Gallery', 'Send pictures');
  await change(anna.id);
  expect(textsOf('centerComponent')).toEqual([]);
  await change(dana.id);
  await until(() => expect(textsOf('imageCount')).toEqual(['1 of 2']));
  await until(() =>
    expect(screen.getAllByTestId('sendMessageButton').at(-1)?.getAttribute('aria-disabled')).not.toBe('true'),
  );
  const storing = Promise.withResolvers<undefined>();
  service.sendMessage.mockReturnValue(storing.promise);
  await pressLast('sendMessageButton');
  await vi.waitFor(() => expect(service.sendMessage).toHaveBeenCalledOnce());
  await change(anna.id);
  await act(async () => storing.resolve(undefined));
  await pass(1000);
  expect(textsOf('headerTitle')).toEqual([anna.name]);
  await change(dana.id);
  expect(textsOf('centerComponent')).toEqual([]);
});

test('more than 25 MB of pictures cannot be sent, and no more can be added', async () => {
  const service = await showConversation();
  media.pictures = Array.from({ length: 13 }, (_, index) => photo(`${index}`, 2_000_000));
  await attach('Gallery', 'Send pictures');
  media.calls.length = 0;
  await pressLast('attachmentIcon');
  await pressLast('sendMessageButton');
  expect(screen.getByText('You are exceeding maximum images size of 25mb')).toBeTruthy();
  expect([media.calls, service.sendMessage.mock.calls]).toEqual([[], []]);
});

test('the way back leads through the picker: the document chosen there is the one that goes', async () => {
  const service = await showConversation();
  const choose = (name: string) => [{ name, uri: name, size: 10, type: 'application/pdf' }];
  documentPicker.documents = choose('wrong.pdf');
  await attach('PDF', 'Send');
  documentPicker.documents = choose('cmr.pdf');
  await press('leftComponent');
  await until(() => {
    expect(chat().attachments).toMatchObject([{ name: 'cmr.pdf' }]);
    expect(screen.getAllByTestId('sendMessageButton').at(-1)?.getAttribute('aria-disabled')).not.toBe('true');
  });
  await pressLast('sendMessageButton');
  expect(service.sendMessage.mock.calls).toMatchObject([
    [{ msgType: 'file', file: { name: 'cmr.pdf' } }, false, true, undefined],
  ]);

  await pass(1000);
  media.pictures = [photo('a')];
  await attach('Camera', 'Send pictures');
  media.pictures = [];
  await press('leftComponent');
  expect(textsOf('headerTitle')).toEqual([dana.name]);
});
