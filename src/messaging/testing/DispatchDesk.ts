import type { BffMessage } from '@/core/bff/BffMessage';
import { MessageReceiver } from '../data/MessageReceiver';
import { getMessageTime } from '../data/messagePackets';
import type { MessagingContext } from '../data/messageServiceSender';

interface OfficeMessage {
  ServerMsgId: number;
  Text: string;
  Addressee: number;
  Time: number;
  Status: string;
  box: 'Inbox' | 'Outbox';
  /** The number that the phone has given it. */
  vehicleMessageId?: number;
}

interface Envelope {
  type: 'text' | 'list' | 'status';
  message: object;
}

/**
 * A vehicle's messages at the office, and what is on its way between the two: the phone's queue, and the channel. Each
 * keeps its order, and the channel's lists are made some time before they are sent.
 */
export class DispatchDesk {
  messages: OfficeMessage[] = [];
  readonly queue: BffMessage[] = [];
  private readonly channel: Envelope[] = [];
  private readonly listsInWork: object[] = [];
  /** To the request that the phone waits for. */
  private answer?: { to: BffMessage; json: unknown };
  private readonly receiver = new MessageReceiver();
  private lastId = 100;

  get isQuiet(): boolean {
    return !this.answer && this.queue.length + this.channel.length + this.listsInWork.length === 0;
  }

  /** Of the messages that wait in the phone's queue. They do so until it has their answers. */
  get contexts(): unknown[] {
    const waiting = [...(this.answer ? [this.answer.to] : []), ...this.queue];
    return waiting
      .filter(({ messageType }) => messageType === 'SEND MESSAGE')
      .map(({ extraData }) => JSON.parse(JSON.stringify(extraData)));
  }

  /** Of the message that waits as the last: the number that the phone has given it. */
  get lastNumber(): number {
    return (this.contexts.at(-1) as MessagingContext | undefined)?.vehicleMessageId ?? 0;
  }

  write(Text: string): void {
    const message = this.file({ Text, Addressee: 7, box: 'Inbox' });
    this.channel.push({ type: 'text', message: { ...message } });
  }

  /** Somebody there reads what the driver has written. */
  read(): void {
    for (const message of this.messages) {
      if (message.box === 'Inbox' || message.Status === 'READ') continue;
      message.Status = 'READ';
      this.channel.push({ type: 'status', message: { ...message } });
    }
  }

  withdraw(id: number): void {
    this.messages = this.messages.filter(({ ServerMsgId }) => ServerMsgId !== id);
  }

  makeList(): void {
    const of = (kind: OfficeMessage['box']) =>
      this.messages.filter(({ box }) => box === kind).map((message) => ({ ...message }));
    this.listsInWork.push({ Inbox: of('Inbox'), Outbox: of('Outbox'), CleanMessages: 1 });
  }

  sendList(): void {
    const message = this.listsInWork.shift();
    if (message) this.channel.push({ type: 'list', message });
  }

  /** The phone hears the next thing that the channel holds. */
  deliver(): void {
    const next = this.channel.shift();
    if (next?.type === 'text') this.receiver.handleReceivedMessages(next.message);
    if (next?.type === 'list') this.receiver.syncTextMessages(next.message);
    if (next?.type === 'status') this.receiver.syncTextMessageStatus(next.message);
  }

  /** The next request goes out, or its answer arrives. */
  goOn(): void {
    if (!this.answer) {
      const to = this.queue.shift();
      if (to) this.answer = { to, json: this.take(to) };
      return;
    }
    const { to, json } = this.answer;
    this.answer = undefined;
    const context = JSON.parse(JSON.stringify(to.extraData ?? null)) ?? undefined;
    this.receiver.parseMessage(to.messageType, { statusCode: 200, json }, context);
  }

  /** The app is ended before it can note the answer. */
  loseAnswer(): void {
    this.answer = undefined;
  }

  private take({ messageType, body }: BffMessage): unknown {
    if (messageType === 'GET MESSAGES') return this.makeList();
    if (messageType === 'SEND MESSAGE') {
      const { message, contactId, vehicleMessageId } = JSON.parse(String(body));
      const sent = { Text: message.txt, Addressee: Number(contactId), vehicleMessageId };
      return { messageId: this.file({ ...sent, box: 'Outbox' }).ServerMsgId, vehicleMessageId };
    }
    const { messageId, status } = JSON.parse(String(body));
    if (status === 'deleted') this.withdraw(messageId);
    const message = this.messages.find(({ ServerMsgId }) => ServerMsgId === messageId);
    if (message && (status === 'replied' || (status === 'read' && message.Status === 'DELIVERED')))
      message.Status = status.toUpperCase();
    return undefined;
  }

  private file(
    fields: Pick<OfficeMessage, 'Text' | 'Addressee' | 'box' | 'vehicleMessageId'>,
  ): OfficeMessage {
    const message = { ServerMsgId: ++this.lastId, Time: getMessageTime(), Status: 'DELIVERED', ...fields };
    this.messages.push(message);
    return message;
  }
}
