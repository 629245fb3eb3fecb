/*
 * Serves the chat's calls over a WebSocket. Each socket starts without a user, and a login with
 * the password of a session ties it to a device, for which the other calls then act. Each frame
 * from the app is either a call, which is answered under its own number, or a report that an event
 * was handled. Rules from the test switches can refuse, delay or change an answer or cut the
 * connection, and the calls are recorded for the tests.
 */
import { setTimeout as wait } from 'node:timers/promises';
import { type WebSocket, WebSocketServer } from 'ws';
import type { ChatResult } from '@/chat/client/ChatClient';
import {
  type CallFrame,
  type ChatCalls,
  type HandledFrame,
  unknownCredentials,
} from '@/chat/client/chatProtocol';
import type { Router } from '../Router';
import type { TestSwitches } from '../TestSwitches';
import type { Device } from './ChatDevices';
import { type ChatService, userIdOf } from './ChatService';

type Result = ChatResult<unknown>;
type Operation = Exclude<keyof ChatCalls, 'login'>;

const give = (data?: unknown): Result => ({ statusCode: 200, data });
const invalid: Result = { statusCode: 400 };

/** In the test switches, a call appears as a POST to "/chat/" and its operation, with its fields as the body. */
export function addChatSocket(router: Router, chat: ChatService, switches: TestSwitches): void {
  // Opens no port of its own. The router passes on the upgrade requests for this path.
  const server = new WebSocketServer({ noServer: true });
  router.upgrades.set('/chat/socket', (message, socket, head) =>
    server.handleUpgrade(message, socket, head, (opened) => serve(opened, chat, switches)),
  );
}

function serve(socket: WebSocket, chat: ChatService, switches: TestSwitches): void {
  const send = (frame: object) => socket.send(JSON.stringify(frame));
  // Undefined until a login succeeds, and shared by all handlers of this socket.
  let device: Device | undefined;

  function logIn({ username, password }: ChatCalls['login']): Result {
    if (!chat.devices.knows(username, password)) return { statusCode: unknownCredentials };
    // The device is not connected yet, so it gets no events before the answer to its login.
    device = { userId: username, tell: send };
    return give();
  }

  async function take(frame: CallFrame | HandledFrame): Promise<void> {
    // A report is not a call: it gets no answer, is not recorded and obeys no rule. Before the
    // login it is ignored.
    if ('handled' in frame) return device && chat.devices.handled(device, frame.handled);
    const { call, operation, fields } = frame;
    const request = { method: 'POST', path: `/chat/${operation}` };
    // Pings bypass the rules and the record, so they neither use up a rule nor appear among the
    // calls that a test inspects.
    const rule = operation === 'ping' ? undefined : switches.ruleFor(request);
    const arrived = { method: request.method, url: request.path, headers: {}, body: fields, answered: false };
    // Recorded before anything can fail, so a call that is cut off still appears, with "answered"
    // false. The same object is completed after the answer.
    if (operation !== 'ping') switches.arrived.push(arrived);
    // The call has no effect on the chat in this case, whereas with "after" it is carried out and
    // its answer is lost.
    if (rule?.hangUp === 'before') return socket.terminate();
    // Closed before the call, so that the events that it causes are lost as well as its answer.
    if (rule?.hangUp === 'after') socket.terminate();
    // This result stands if a rule sets a status, in which case the call is not carried out, or if
    // the socket has no user yet.
    let result: Result = { statusCode: rule?.status ?? unknownCredentials };
    if (!rule?.status && operation === 'login') result = logIn(fields as ChatCalls['login']);
    else if (!rule?.status && operation !== 'login' && device)
      result = callsOf(chat, device)[operation](fields as never);
    if (rule?.edit && result.data) result = { ...result, data: rule.edit(result.data as never) };
    // The call has already taken effect when the delay begins. Other frames of this socket are
    // handled in the meantime, so answers can overtake each other, and the app has to match them
    // by the number of the call.
    if (rule?.delay) await wait(rule.delay);
    send({ call, result });
    const isOpen = socket.readyState === socket.OPEN;
    Object.assign(arrived, { status: result.statusCode, answered: isOpen });
    // Comes after the answer, because connecting sends the waiting events at once. A socket that
    // closed in the meantime is not added, since its close handler has already run or is about to.
    if (operation === 'login' && device && isOpen) chat.devices.connect(device);
  }

  socket.on('message', async (text) => {
    try {
      await take(JSON.parse(String(text)));
    } catch (error) {
      console.error('A call of the chat failed:', error);
      // Unreadable JSON and errors in a call end up here. The connection is cut, so the app
      // notices the failure instead of waiting for an answer.
      socket.terminate();
    }
  });
  socket.on('error', () => socket.terminate());
  // Without this, events would still be sent to the closed socket. The session stays, so the
  // device can log in again and get what it has missed.
  socket.on('close', () => device && chat.devices.connected.delete(device));
}

function callsOf(
  chat: ChatService,
  device: Device,
): { [Name in Operation]: (fields: ChatCalls[Name]) => Result } {
  // Calls act for the user who logged in. No call takes its own user from the fields that the app
  // sends.
  const user = device.userId;
  return {
    ping: () => give(),
    setUserProfile: () => give(),
    getRecentChats: () => give(chat.recentChats(user)),
    getDataRetentionPolicyData: () => give({ daysCount: chat.retention.daysCount }),
    getChatMessages: (request) => give(chat.history(user, request)),
    getGroupParticipants: () => invalid,
    getAllFavouriteMessages: () => give(chat.favourites(user)),
    getMessageById({ msgId }) {
      const message = chat.find(user, msgId);
      return message ? give(chat.view(message, user)) : invalid;
    },
    sendMessage({ jid, msgId, msgBody }) {
      const to = userIdOf(jid);
      // An unused id counts as the user's own. An id that the user has used before is let through,
      // so that send can recognise the repetition, but the id of another person's message is
      // refused.
      const isOfAnother = (chat.messages.get(msgId)?.from ?? user) !== user;
      if (!chat.organisation.find(to) || !msgId || isOfAnother) return invalid;
      const token = msgBody.media?.file_url ?? '';
      const file = chat.files.get(token);
      // A file must have been uploaded for this very message, so the upload has to come first and
      // use the same message id.
      if (msgBody.media && file?.msgId !== msgId) return invalid;
      // The name and size come from the stored file, not from the app. The path on the sender's
      // device is emptied, because it means nothing to the receiver.
      const media = file && {
        ...msgBody.media,
        fileName: token,
        file_size: file.bytes.length,
        local_path: '',
      };
      // The device is passed on so that the acknowledgement is sent and the copy for the author's
      // devices leaves this one out.
      chat.send(user, to, { ...msgBody, media }, msgId, device);
      return give();
    },
    sendSeenStatus: ({ msgId }) => give(chat.see(user, msgId)),
    sendTypingStatus: ({ jid, typing }) => give(chat.type(user, userIdOf(jid), typing)),
    deleteMessagesForEveryone: ({ jid, msgIds }) =>
      chat.recall(user, userIdOf(jid), msgIds) ? give() : invalid,
    setUnreadConversation: ({ jid, unread }) => give(chat.markUnread(user, userIdOf(jid), unread)),
    updateFavouriteStatus: ({ msgId, favourite }) => (chat.favour(user, msgId, favourite) ? give() : invalid),
  };
}
