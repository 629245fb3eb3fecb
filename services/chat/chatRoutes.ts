/*
 * Creates the chat, fills it with demo conversations and connects it to the router in four groups:
 * the socket, the service's own requests, the backend's requests and the switches for tests. Here
 * the service's requests identify a user by the password or token of a session, while the
 * backend's are wrapped in withToken. All groups work on the same chat object, which is emptied
 * and refilled at a reset but never replaced, so the handlers can hold on to it.
 */
import type { Drivers } from '../Drivers';
import { fieldsOf, type Router, refusal } from '../Router';
import { deliveredContents } from '../realtime/pushes';
import type { TestSwitches } from '../TestSwitches';
import { withToken } from '../withToken';
import { ChatService, textBody } from './ChatService';
import { addChatSocket } from './chatSocket';
import { playOffice, writeDemoChats } from './demoChats';
import { toDirectoryUser } from './Organisation';

/** The chat service under "/chat", and the backend's requests about its users. */
export function startChat(router: Router, drivers: Drivers, switches: TestSwitches): ChatService {
  const chat = new ChatService();
  // The order matters: the reset would delete demo chats that were written before it. The same
  // steps run at the start and at each reset by the tests, so both begin with the same kind of
  // data.
  const begin = () => {
    chat.reset();
    writeDemoChats(chat);
    playOffice(chat);
  };
  begin();
  switches.onReset(begin);
  addChatSocket(router, chat, switches);
  addServiceRoutes(router, chat);
  addBackendRoutes(router, chat, drivers);
  addChatSwitches(router, chat);
  return chat;
}

function addServiceRoutes(router: Router, chat: ChatService): void {
  const { devices } = chat;
  // The real service checks the app's licence here. This one accepts any user of the organisation.
  router.on('POST', '/chat/register', ({ body }) => {
    const { userId, resourceId, deviceToken } = fieldsOf(body);
    const person = chat.organisation.find(userId);
    if (!person) return refusal(400, 'There is no such user', 'userId');
    const { token, password } = devices.register(person.id, String(deviceToken));
    return { body: { token, username: person.id, password, resourceId } };
  });
  router.on('POST', '/chat/logout', ({ body }) => {
    // Removes the session with this token. An unknown token changes nothing and gets the same
    // answer, so logging out twice is harmless.
    devices.signOut(fieldsOf(body).userToken);
    return { body: {} };
  });
  router.on('POST', '/chat/media', ({ body }) => {
    const {
      username = '',
      password = '',
      msgId = '',
      name,
      type = '',
      content = '',
    } = fieldsOf(body) as Partial<Record<string, string>>;
    // Uploads use the password of a session instead of its token, so they still work after the
    // token has expired.
    if (!devices.knows(username, password)) return refusal(401, 'The credentials are unknown');
    const file = { owner: username, msgId, type, bytes: Buffer.from(content, 'base64') };
    // The content arrives as base64 text and is stored as bytes. An empty or missing name becomes
    // "file", and the token can differ from the name, so the app has to use the one in the answer.
    return { body: { fileToken: chat.keepFile(name || 'file', file) } };
  });
  router.on('GET', '/chat/media/:token', ({ parameters, query }) => {
    const user = devices.userOf(query.get('mf'));
    if (!user) return refusal(401, 'The token is unknown');
    const file = chat.files.get(parameters.token ?? '');
    // A token of a file is not enough: the user must also be the author or receiver of its
    // message. The file therefore cannot be found before the message is sent or after it is
    // recalled.
    return file && chat.find(user, file.msgId) ? { file } : refusal(404, 'There is no such file');
  });
  router.on('POST', '/chat/decrypt', ({ body }) => {
    const { userToken, messageId, toUserJid } = fieldsOf(body);
    const message = chat.find(devices.userOf(userToken) ?? '', messageId);
    return message
      ? { body: { ...message.body, msgId: message.id, toUserJid } }
      : refusal(404, 'There is no such message');
  });
  // Returns the text of a message that was announced by a push.
  router.on('PUT', '/chat/users/delivered', ({ body, headers }) => {
    const user = devices.userOf(headers.authorization);
    const message = chat.find(user ?? '', fieldsOf(body).messageId);
    // The failure is a status in the body of an ordinary answer, not a refusal as in the other
    // requests: 401 for an unknown or expired token, 404 for a message that this user cannot find.
    if (!message) return { body: { status: user ? 404 : 401 } };
    // Fetching the text proves that the message has arrived, so its author gets the receipt even
    // if the receiver's socket is closed. An author who fetches their own message causes no
    // receipt.
    if (message.to === user) chat.deliver(message);
    return { body: deliveredContents(message.id, message.body) };
  });
}

/**
 * The organisation and the devices can be taken out of the chat once, because a reset changes them
 * in place. The list of people is replaced, however, so the handlers must read it anew at each
 * request.
 */
function addBackendRoutes(router: Router, { organisation, devices }: ChatService, drivers: Drivers): void {
  router.on(
    'GET',
    '/v2/api/organizations/users',
    withToken(({ query }) => {
      const offset = Number(query.get('offset'));
      const end = offset + Number(query.get('limit'));
      // With 9 people and a limit of 4, offset 0 gives nextOffset 4, then 8. At offset 8 the end
      // is 12, so there is no nextOffset, which marks the last page.
      const pagination = end < organisation.people.length ? { nextOffset: end } : {};
      return {
        body: {
          items: organisation.people.slice(offset, end).map(toDirectoryUser),
          metadata: { pagination },
        },
      };
    }),
  );
  router.on(
    'GET',
    '/v2/api/users',
    withToken(({ query }) => {
      const person = organisation.find(query.get('userId'));
      return person
        ? { body: { status: 200, data: toDirectoryUser(person) } }
        : refusal(404, 'There is no such user');
    }),
  );
  // Gives a session with an expired token a new one, which is how an app gets back in after
  // expireTokens. The user is the one of the driver who makes the request.
  router.on(
    'GET',
    '/v2/api/mirrorFlyLogin',
    withToken((request) => ({
      body: { data: { token: devices.renewToken(drivers.of(request)?.userId ?? '') } },
    })),
  );
  router.on(
    'POST',
    '/v2/api/mirrorFlyDeleteBroadcastTable',
    withToken(() => ({ body: {} })),
  );
}

/**
 * For tests that run the services as a process of their own:
 *
 *     POST /test/chat/send      a person writes to another: {"from": "usr-1001", "to": "usr-2002", "text": "..."}
 *     POST /test/chat/typing    {"from": "usr-1001", "to": "usr-2002", "typing": true}
 *     POST /test/chat/history   adds earlier messages between two people: {"from": "...", "to": "...", "count": 5000}
 */
function addChatSwitches(router: Router, chat: ChatService): void {
  // Each switch answers 204 whatever the action returns, so a test has to look for the effect in
  // the chat.
  const on = (name: string, act: (from: string, to: string, fields: Record<string, unknown>) => unknown) =>
    router.on('POST', `/test/chat/${name}`, ({ body }) => {
      const fields = fieldsOf(body);
      act(String(fields.from), String(fields.to), fields);
      return { status: 204 };
    });
  // No device is given as the sender, so there is no acknowledgement, and each connected device of
  // the author gets the copy of the message.
  on('send', (from, to, { text }) => chat.send(from, to, String(text)));
  on('typing', (from, to, { typing }) => chat.type(from, to, Boolean(typing)));
  // Only stores messages and sends no events, so a connected app sees them when it next asks for
  // the history.
  on('history', (from, to, { count }) => writeHistory(chat, from, to, Number(count)));
}

/** "Message 1" and so on, from both people in turns, every ten minutes, all read. */
export function writeHistory(chat: ChatService, one: string, other: string, count: number): void {
  for (let number = 1; number <= count; number++) {
    const [from, to] = number % 2 ? [one, other] : [other, one];
    // The oldest is written first, so that rows and times rise together. With a count of 3, the
    // messages are 30, 20 and 10 minutes old.
    chat.remember(from, to, textBody(`Message ${number}`), Date.now() - (count - number + 1) * 600_000);
  }
}
