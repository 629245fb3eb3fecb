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
  /** The number that the phone has given the message. */
  vehicleMessageId?: number;
}

interface Envelope {
  type: 'text' | 'list' | 'status';
  message: object;
}

/**
 * The office's messages of one vehicle, and what is on its way: the phone's queue and the channel. Each keeps its
 * order. A list is made some time before the channel sends it.
 */
export class DispatchDesk {
  messages: OfficeMessage[] = [];
  readonly queue: BffMessage[] = [];
  private readonly channel: Envelope[] = [];
  private readonly listsInWork: object[] = [];
  /** The answer to the request for which the phone waits. */
  private answer?: { to: BffMessage; json: unknown };
  private readonly receiver = new MessageReceiver();
  private lastId = 100;

  get isQuiet(): boolean {
    return !this.answer && this.queue.length + this.channel.length + this.listsInWork.length === 0;
  }

  /** The contexts of the messages in the phone's queue. A message stays there until its answer has arrived. */
  get contexts(): unknown[] {
    const waiting = [...(this.answer ? [this.answer.to] : []), ...this.queue];
    return waiting
      .filter(({ messageType }) => messageType === 'SEND MESSAGE')
      .map(({ extraData }) => JSON.parse(JSON.stringify(extraData)));
  }

  /** The number that the phone has given the last message in the queue. */
  get lastNumber(): number {
    return (this.contexts.at(-1) as MessagingContext | undefined)?.vehicleMessageId ?? 0;
  }

  write(Text: string): void {
    const message = this.file({ Text, Addressee: 7, box: 'Inbox' });
    this.channel.push({ type: 'text', message: { ...message } });
  }

  /** A dispatcher reads the driver's messages. */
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

  /** The phone gets the next message of the channel. */
  deliver(): void {
    const next = this.channel.shift();
    if (next?.type === 'text') this.receiver.handleReceivedMessages(next.message);
    if (next?.type === 'list') this.receiver.syncTextMessages(next.message);
    if (next?.type === 'status') this.receiver.syncTextMessageStatus(next.message);
  }

  /** Sends the next request or, if there is one, delivers the answer. */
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
