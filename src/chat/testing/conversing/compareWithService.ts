import { expect, vi } from 'vitest';
import type { ChatRow } from '@/chat/state/chatTypes';
import { services } from '../ChatPhone';
import type { DriverDevice } from './DriverDevice';

const textOf = (text: string | null | undefined, caption: string | null | undefined) =>
  text || caption || '...';

const seen = ({ message, caption, msg_status, favourite_status }: ChatRow) =>
  `${textOf(message, caption)} (${msg_status})${favourite_status ? '*' : ''}`;

/**
 * Waits until the device holds the same as the service: messages, order, marks and counts. Opens each conversation of
 * the driver without reading the messages.
 */
export async function compareWithService(device: DriverDevice): Promise<void> {
  const { chat } = services;
  const { id: user } = device.driver;
  for (const { fromUserId: other } of chat.recentChats(user)) {
    device.open(other);
    await vi.waitFor(async () => {
      // Messages that others still had to send may arrive only now.
      const lines = chat.between(user, other).map((message) => {
        const { msgBody, msgStatus, favouriteStatus } = chat.view(message, user);
        return `${textOf(msgBody.message, msgBody.media?.caption)} (${msgStatus})${favouriteStatus ? '*' : ''}`;
      });
      expect((await device.cached(other)).map(seen), `${device.name} with ${other}`).toEqual(lines);
      expect(device.shown.map(seen), `on the screen of ${device.name}`).toEqual(lines);
    });
    const attached = device.shown.find((row) => row.from_id === other && row.file_url);
    if (attached) expect(await device.openFile(attached), `a file of ${other}`).toBe(contentOf(attached));
  }
  device.close();
  await vi.waitFor(() =>
    expect(chat.devices.getsPushes(user, device.pushAddress), `pushes for ${device.name}`).toBe(true),
  );
  await vi.waitFor(() => {
    const recent = chat.recentChats(user).sort((a, b) => b.timestamp - a.timestamp);
    expect(linesOf(device), `the list of ${device.name}`).toEqual(
      recent.map(
        ({ fromUserId, msgBody, deleteStatus, unreadCount, unreadconversation }) =>
          `${fromUserId}: ${deleteStatus ? 'recalled' : textOf(msgBody.message, msgBody.media?.caption)}, ${unreadCount} unread${unreadconversation ? ', marked' : ''}`,
      ),
    );
    const { queue, unreadConversations } = device.state;
    const unread = recent.filter(({ unreadCount }) => unreadCount).length;
    expect([queue, unreadConversations], `queue and tab of ${device.name}`).toEqual([[], unread]);
  });
}

const contentOf = ({ file_url }: ChatRow) =>
  Buffer.from(services.chat.files.get(file_url ?? '')?.bytes ?? []).toString('latin1');

const linesOf = ({ state }: DriverDevice) =>
  state.groups.map(
    ({ conversation_id, message, caption, delete_status, unread_count, unread_conversation }) =>
      `${conversation_id}: ${delete_status ? 'recalled' : textOf(message, caption)}, ${unread_count} unread${unread_conversation ? ', marked' : ''}`,
  );
