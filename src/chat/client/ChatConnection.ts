import { chatLog } from '../chatLog';
import { Connection, StatusCode } from '../state/chatCodes';
import type { ChatListeners, ChatResult } from './ChatClient';
import {
  type AnswerFrame,
  type CallFrame,
  type ChatCalls,
  type EventFrame,
  type HandledFrame,
  unknownCredentials,
} from './chatProtocol';

/** In milliseconds. */
export const connectionTimes = {
  /** A socket that gives no answer for this long is dead, even if it says that it is open. */
  answerLimit: 20_000,
  pingPause: 25_000,
  firstRetry: 1_000,
  longestRetry: 30_000,
};

export const noAnswer: ChatResult = { statusCode: StatusCode.ERROR };

/** The web socket of one chat user. It reconnects by itself, for example after a tunnel, until it is closed. */
export class ChatConnection {
  private socket?: WebSocket;
  private isLoggedIn = false;
  private loggingIn: Promise<ChatResult> = Promise.resolve(noAnswer);
  private readonly waiting = new Map<number, (result: ChatResult<unknown>) => void>();
  private lastCall = 0;
  private failures = 0;
  /** Waits for the next ping, or for the next try to connect. */
  private timer?: ReturnType<typeof setTimeout>;

  constructor(
    private readonly url: string,
    readonly credentials: ChatCalls['login'],
    private readonly listeners: ChatListeners,
  ) {}

  open(): Promise<ChatResult> {
    if (this.isLoggedIn) {
      this.report(Connection.CONNECTED);
      return Promise.resolve({ statusCode: StatusCode.ACTIVE });
    }
    if (!this.socket) this.loggingIn = this.logIn();
    return this.loggingIn;
  }

  close(): void {
    const wasThere = !!this.socket;
    this.release();
    if (wasThere) this.report(Connection.DISCONNECTED);
  }

  /** Waits for a login that is under way. */
  async isOpen(): Promise<boolean> {
    await this.loggingIn;
    return this.isLoggedIn;
  }

  /** Never rejects: without a connection, or when it breaks, the result has the code of an error. */
  async call<Data = never, Operation extends keyof ChatCalls = keyof ChatCalls>(
    operation: Operation,
    fields: ChatCalls[Operation],
  ): Promise<ChatResult<Data>> {
    await this.loggingIn;
    // Checked right before the call is sent: for a call on a closed connection nobody would end the wait.
    if (!this.isLoggedIn) return noAnswer;
    return this.ask((call) => this.send({ call, operation, fields })) as Promise<ChatResult<Data>>;
  }

  private async logIn(): Promise<ChatResult> {
    clearTimeout(this.timer);
    const socket = new WebSocket(this.url);
    this.socket = socket;
    socket.onmessage = ({ data }) => this.take(socket, String(data));
    socket.onclose = () => this.lose(Connection.DISCONNECTED);
    const { statusCode } = await this.ask((call) => {
      socket.onopen = () => this.send({ call, operation: 'login', fields: this.credentials });
    });
    if (this.socket !== socket) return noAnswer;
    if (statusCode === StatusCode.SUCCESS) {
      this.isLoggedIn = true;
      this.failures = 0;
      this.pingLater(socket);
      this.report(Connection.CONNECTED);
    } else if (statusCode === unknownCredentials) {
      this.release();
      this.report(Connection.AUTHFAILED);
    } else {
      this.lose(Connection.FAILED);
    }
    return { statusCode };
  }

  private pingLater(socket: WebSocket): void {
    this.timer = setTimeout(async () => {
      await this.call('ping', {});
      if (this.socket === socket) this.pingLater(socket);
    }, connectionTimes.pingPause);
  }

  private ask(send: (call: number) => void): Promise<ChatResult<unknown>> {
    this.lastCall += 1;
    const call = this.lastCall;
    return new Promise((resolve) => {
      const limit = setTimeout(() => this.lose(Connection.TIMEOUT), connectionTimes.answerLimit);
      this.waiting.set(call, (result) => {
        clearTimeout(limit);
        this.waiting.delete(call);
        resolve(result);
      });
      send(call);
    });
  }

  private send(frame: CallFrame | HandledFrame): void {
    if (this.socket?.readyState === WebSocket.OPEN) this.socket.send(JSON.stringify(frame));
    else this.lose(Connection.DISCONNECTED);
  }

  private async take(socket: WebSocket, text: string): Promise<void> {
    let number: number | undefined;
    try {
      const frame: AnswerFrame | EventFrame = JSON.parse(text);
      if ('call' in frame) return this.waiting.get(frame.call)?.(frame.result);
      number = frame.number;
      await (this.listeners[frame.listener] as (record: object) => Promise<void>)(frame.record);
    } catch (error) {
      chatLog.error('ChatConnection | event not handled | ', error);
    }
    if (number !== undefined && this.socket === socket) this.send({ handled: number });
  }

  private lose(status: Connection): void {
    if (!this.socket) return;
    const { wasLoggedIn } = this.release();
    const pause = Math.min(connectionTimes.firstRetry * 2 ** this.failures, connectionTimes.longestRetry);
    this.failures += 1;
    this.timer = setTimeout(() => void this.open(), pause);
    this.report(wasLoggedIn ? status : Connection.FAILED);
  }

  /** Closes the connection without reporting that. */
  release(): { wasLoggedIn: boolean } {
    const { socket, isLoggedIn: wasLoggedIn } = this;
    clearTimeout(this.timer);
    this.socket = undefined;
    this.isLoggedIn = false;
    if (socket) Object.assign(socket, { onopen: null, onmessage: null, onclose: null }).close();
    for (const answer of [...this.waiting.values()]) answer(noAnswer);
    return { wasLoggedIn };
  }

  private report(status: Connection): void {
    this.listeners
      .connectionListener({ status })
      .catch((error: unknown) => chatLog.error('ChatConnection | status not handled | ', error));
  }
}
