/** The conversations of a demo driver, and the dispatcher who answers him. */
import { randomUUID } from 'node:crypto';
import { setTimeout as wait } from 'node:timers/promises';
import { messageStatusCode } from '@/chat/state/chatCodes';
import { pdfDocument, yardPicture } from '../demoFiles';
import { type ChatService, type StoredMessage, textBody } from './ChatService';
import { dispatcherId, plannerId, workshopId } from './Organisation';

const demoDrivers = ['usr-2002', 'usr-2003'];
const hour = 3_600_000;

/** The age in hours, the author and the text. */
type Line = [
  hoursAgo: number,
  author: 'office' | 'driver',
  text: string,
  attachment?: 'picture' | 'document',
];

/**
 * The key is the colleague's id. Each list runs from old to new, and writeDemoChats stores the
 * lines in that order.
 */
const conversations: Record<string, Line[]> = {
  [workshopId]: [
    [76, 'driver', 'The left rear light of the trailer flickers when it rains.'],
    [75.6, 'office', 'Probably the plug. Can you come by on Friday after your last stop?'],
    [75.5, 'driver', 'Yes, around 16:30.'],
    [75.4, 'office', 'Good. Bay 2 is free, it takes twenty minutes.'],
  ],
  [plannerId]: [
    [52, 'office', 'Could you take an early start next Tuesday? 05:00 from the depot.'],
    [51.2, 'driver', 'Fine with me, if I am back by 15:00.'],
    [51, 'office', 'You will be. Thank you!'],
  ],
  [dispatcherId]: [
    [27, 'office', 'Good morning! The A2 is closed near Den Bosch, take the A27.'],
    [26.9, 'driver', 'Thanks, will do.'],
    [24.5, 'driver', 'Unloaded. Two pallets were refused, the film was torn.'],
    [24.4, 'office', 'Bring them back to the depot, I will tell the customer.'],
    [3.2, 'office', 'For your first stop today', 'document'],
    [3.1, 'office', 'Use the orange dock, number 4', 'picture'],
    [3, 'driver', 'Where is the entrance for trucks?'],
    [2.9, 'office', 'At the back: 52.1105, 5.0621'],
    [2.8, 'driver', 'Found it.'],
    [0.4, 'office', 'Your next stop can take you half an hour earlier.'],
    [0.3, 'office', 'Let me know if that works for you.'],
  ],
};

/**
 * Used to draw the picture and again in the media of its message, so that the stated size fits the
 * file.
 */
const picture = { width: 640, height: 480 };
const files = {
  picture: { name: 'dock.png', type: 'image/png', bytes: yardPicture(picture.width, picture.height) },
  document: {
    name: 'Delivery note.pdf',
    type: 'application/pdf',
    bytes: pdfDocument([
      'Corvanta Transport',
      'Delivery note 20417',
      '',
      '12 pallets of dry goods, 6,480 kg',
      'Dock 4',
    ]),
  },
};
/**
 * It travels as text inside the message, unlike the file itself, which the message names by a
 * token. 40 by 30 has the same proportions as 640 by 480.
 */
const thumbnail = yardPicture(40, 30).toString('base64');

/**
 * Each demo driver gets his own copy of all conversations, with new message ids. The ages count
 * back from one common moment, so the gaps between the lines stay exact.
 */
export function writeDemoChats(chat: ChatService): void {
  const now = Date.now();
  for (const driver of demoDrivers) {
    for (const [colleague, lines] of Object.entries(conversations)) {
      for (const [hoursAgo, author, text, attachment] of lines) {
        const [from, to] = author === 'office' ? [colleague, driver] : [driver, colleague];
        // Lines younger than an hour are not read yet: 0.4 and 0.3 give DELIVERED, 2.8 gives READ.
        const status = hoursAgo < 1 ? messageStatusCode.DELIVERED : messageStatusCode.READ;
        // Made before the body, because attach keeps the file under the id of a message that is
        // not stored yet.
        const id = randomUUID();
        const body = attachment ? attach(chat, from, id, attachment, text) : textBody(text);
        // An age such as 75.6 hours can give a fraction of a millisecond in floating point, so the
        // time is rounded.
        chat.remember(from, to, body, Math.round(now - hoursAgo * hour), status, id);
      }
    }
  }
}

/** The body of a message with a file. */
export function attach(
  chat: ChatService,
  owner: string,
  msgId: string,
  kind: keyof typeof files,
  caption: string,
) {
  const { name, type, bytes } = files[kind];
  // The readable name goes to keepFile only. The message carries the token, both as file name and
  // as address.
  const token = chat.keepFile(name, { owner, msgId, type, bytes });
  const media = { caption, fileName: token, file_url: token, file_size: bytes.length, local_path: '' };
  return kind === 'picture'
    ? {
        message_type: 'image',
        media: { ...media, ...picture, thumb_image: thumbnail, groupId: randomUUID() },
      }
    : { message_type: 'file', media: { ...media, width: 106, height: 144 } };
}

/** Lets the dispatcher read, type and answer. Several messages at once get one answer. */
export function playOffice(chat: ChatService): void {
  // The newest message of each driver. A run of the handler that wakes up compares its own message
  // with it, to see whether a later one has taken over.
  const latest = new Map<string, StoredMessage>();
  // Without `ref: false`, a pending pause would keep the process from ending.
  const pause = (time: number) => wait(time, undefined, { ref: false });
  // Each message starts its own run. With messages at 0 and 400 ms, the first run stops at 1000,
  // and the second goes on at 1400 and answers at 2900.
  chat.onMessage = async (message) => {
    const { from: driver, to, id } = message;
    if (to !== dispatcherId) return;
    latest.set(driver, message);
    await pause(1000);
    // Compares the object itself, not its text, so the same words sent twice still count as two
    // messages. The message is looked up again after each pause, as it may be gone by then.
    if (latest.get(driver) !== message || !chat.find(to, id)) return;
    chat.see(to, id);
    chat.type(to, driver, true);
    await pause(1500);
    chat.type(to, driver, false);
    // Typing has ended by now even if no answer follows, because a newer message came during the
    // second pause.
    if (latest.get(driver) === message && chat.find(to, id)) chat.send(to, driver, answerTo(message));
  };
}

/**
 * The first match wins: a file is thanked for whatever its caption says, and "Traffic jam, is that
 * a problem?" counts as a delay, not as a question.
 */
function answerTo({ body }: StoredMessage): string {
  if (body.media) return 'Thank you, I have added it to the order.';
  if (/late|delay|jam|traffic/i.test(body.message ?? '')) return 'Understood. I will tell the customer.';
  return body.message?.includes('?')
    ? 'Let me check, I will get back to you.'
    : 'Thanks, noted. Drive safely!';
}
