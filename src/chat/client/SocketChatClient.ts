import { fetchAnswer } from '@/core/bff/fetchAnswer';
import { mayTake } from '@/core/utils/longWaits';
import { takeTurns } from '@/core/utils/promises';
import { makeThumbnail } from '@/platform/capture/media';
import { readBase64 } from '@/platform/files/files';
import { displayAddress, pathOf } from '@/platform/files/storedFiles';
import { Connection, MessageBodyType, mimeType, StatusCode } from '../state/chatCodes';
import type { DocumentOptions, DocumentUpload, MessageBody, PictureUpload } from '../state/chatTypes';
import type { ChatCredentials } from '../state/messagingV2Actions';
import type {
  ChatClient,
  ChatConfiguration,
  ChatProfile,
  ChatResult,
  DecryptedMessage,
  DecryptionRequest,
  HistoryRequest,
  Registration,
  UploadResult,
} from './ChatClient';
import { ChatConnection, connectionTimes, noAnswer } from './ChatConnection';
import type { ChatCalls } from './chatProtocol';

/** Milliseconds for a large document on a slow line. */
const uploadLimit = 180_000;

const done: ChatResult = { statusCode: StatusCode.SUCCESS };

/** The client of the chat service in `services/chat`: HTTP for registration and files, a web socket for the rest. */
export class SocketChatClient implements ChatClient {
  private configuration?: ChatConfiguration;
  private connection?: ChatConnection;
  /** Goes up when the answer to an earlier registration must no longer lead to a connection. */
  private session = 0;
  /** Tokens whose sign-out must leave the present connection alone. */
  private readonly lateTokens = new Set<string>();
  /** Messages go out one after the other: a text must not overtake the pictures that were sent before it. */
  private inTurn = takeTurns();

  async initialize(configuration: ChatConfiguration): Promise<ChatResult> {
    if (!configuration.apiBaseUrl) return { statusCode: StatusCode.INVALID };
    this.configuration = configuration;
    return done;
  }

  async register(userId: string, _force: boolean, registration: Registration) {
    this.session += 1;
    const { session } = this;
    const { statusCode, data } = await this.post<Required<ChatCredentials>>('register', {
      userId,
      ...registration,
    });
    if (!data) return { statusCode };
    if (session === this.session) void this.login(data.username, data.password);
    else this.lateTokens.add(data.token);
    return { statusCode, ...data };
  }

  async login(username: string, password: string): Promise<ChatResult> {
    if (!this.configuration) return noAnswer;
    const known = this.connection?.credentials;
    if (!this.connection || known?.username !== username || known.password !== password) {
      const { apiBaseUrl, callbackListeners } = this.configuration;
      const former = this.connection;
      // After another registration of the same driver, his messages that are on their way still use the former
      // connection. It no longer counts: what only his other device hears until the new one is there must be fetched.
      if (former && known?.username === username) {
        void callbackListeners.connectionListener({ status: Connection.DISCONNECTED });
        void this.inTurn(async () => former.release());
      } else former?.close();
      const url = `${apiBaseUrl}/socket`.replace(/^http/, 'ws');
      this.connection = new ChatConnection(url, { username, password }, callbackListeners);
    }
    return this.connection.open();
  }

  async logout(token?: string): Promise<ChatResult> {
    if (token === undefined) {
      this.connection?.close();
      return done;
    }
    if (!this.lateTokens.delete(token)) {
      this.session += 1;
      this.connection?.close();
      this.connection = undefined;
      this.inTurn = takeTurns();
    }
    return token ? this.post('logout', { userToken: token }) : done;
  }

  setUserProfile = (profile: ChatProfile) => this.call('setUserProfile', profile);
  getRecentChats = () => this.call('getRecentChats', {});
  getDataRetentionPolicyData = () => this.call('getDataRetentionPolicyData', {});
  getChatMessages = (request: HistoryRequest) => this.call('getChatMessages', request);
  getMessageById = (msgId: string) => this.call('getMessageById', { msgId });
  getGroupParticipants = (jid: string) => this.call('getGroupParticipants', { jid });
  getAllFavouriteMessages = () => this.call('getAllFavouriteMessages', {});
  decryptMessage = (request: DecryptionRequest) => this.post<DecryptedMessage>('decrypt', request);
  sendSeenStatus = (jid: string, msgId: string) => this.call('sendSeenStatus', { jid, msgId });
  sendTypingStatus = (jid: string) => this.call('sendTypingStatus', { jid, typing: true });
  sendTypingGoneStatus = (jid: string) => this.call('sendTypingStatus', { jid, typing: false });

  deleteMessagesForEveryone(jid: string, msgIds: readonly string[]) {
    return this.call('deleteMessagesForEveryone', { jid, msgIds });
  }

  setUnreadConversation(jid: string, unread: boolean | number) {
    return this.call('setUnreadConversation', { jid, unread: Boolean(unread) });
  }

  updateFavouriteStatus(jid: string, msgIds: readonly string[], favourite: boolean) {
    return Promise.all(msgIds.map((msgId) => this.call('updateFavouriteStatus', { jid, msgId, favourite })));
  }

  sendTextMessage(jid: string, message: string, msgId: string, replyTo: string) {
    return this.send(jid, msgId, { message_type: MessageBodyType.TEXT, message, replyTo });
  }

  sendMultipleImages(jid: string, images: readonly PictureUpload[], replyTo: string) {
    return Promise.all(
      images.map(({ uri, name, type = mimeType.images, width, height, fileOptions }) => {
        const { msgId, caption, groupId, thumbImage: thumb_image } = fileOptions;
        const media = { caption, groupId, width, height, thumb_image };
        return this.send(
          jid,
          msgId,
          { message_type: MessageBodyType.IMAGE, replyTo, media },
          { uri, name, type },
        );
      }),
    );
  }

  sendDocumentMessage(
    jid: string,
    file: DocumentUpload,
    { msgId = '', caption, isProtected }: DocumentOptions,
  ) {
    const { uri = '', name, type = mimeType.pdf, width, height } = file;
    const media = { caption, width, height, isProtected: Boolean(isProtected ?? file.isProtected) };
    return this.send(jid, msgId, { message_type: MessageBodyType.FILE, media }, { uri, name, type });
  }

  private send(
    jid: string,
    msgId: string,
    body: MessageBody,
    file?: { uri: string; name?: string; type: string },
  ): Promise<UploadResult> {
    const { username } = this.connection?.credentials ?? {};
    return this.inTurn(async () => {
      // Another driver may be connected by the time this message has its turn.
      const connection = this.connection?.credentials.username === username ? this.connection : undefined;
      const failed = (statusCode: number) => ({ statusCode, messageId: msgId });
      if (!(await connection?.isOpen()) || !connection) return failed(StatusCode.ERROR);
      const msgBody = { ...body, media: body.media && { ...body.media } };
      if (file && msgBody.media) {
        const content = await readBase64(pathOf(file.uri)).catch(() => undefined);
        if (content === undefined) return failed(StatusCode.INVALID);
        const upload = { ...connection.credentials, msgId, name: file.name, type: file.type, content };
        const { statusCode, data } = await this.post<{ fileToken: string }>('media', upload, uploadLimit);
        if (!data) return failed(statusCode);
        msgBody.media.file_url = data.fileToken;
        if (body.message_type === MessageBodyType.IMAGE)
          msgBody.media.thumb_image ||= await thumbnailOf(file.uri);
      }
      const { statusCode } = await connection.call('sendMessage', { jid, msgId, msgBody });
      return { statusCode, messageId: msgId, fileToken: msgBody.media?.file_url };
    });
  }

  private async call<Operation extends keyof ChatCalls>(
    operation: Operation,
    fields: ChatCalls[Operation],
  ): Promise<ChatResult> {
    return (await this.connection?.call(operation, fields)) ?? noAnswer;
  }

  /** The result has data only when the request has succeeded. */
  private async post<Data = never>(
    path: string,
    fields: object,
    timeLimit = connectionTimes.answerLimit,
  ): Promise<ChatResult<Data>> {
    if (!this.configuration) return noAnswer;
    try {
      const answer = fetchAnswer(`${this.configuration.apiBaseUrl}/${path}`, {
        method: 'POST',
        headers: { 'Content-Type': 'application/json' },
        body: JSON.stringify(fields),
        timeLimit,
      });
      const { response, text } = await mayTake(timeLimit, answer);
      if (response.ok) return { statusCode: StatusCode.SUCCESS, data: JSON.parse(text) };
      return response.status < 500 ? { statusCode: StatusCode.INVALID } : noAnswer;
    } catch {
      return noAnswer;
    }
  }
}

/** An empty text when the device cannot make one: the picture is sent all the same. */
const thumbnailOf = (uri: string): Promise<string> =>
  displayAddress(uri)
    .then(makeThumbnail)
    .catch(() => '');
