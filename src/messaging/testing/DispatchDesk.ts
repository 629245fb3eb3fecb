import type { BffMessage } from '@/core/bff/BffMessage';
import { MessageReceiver } from '../data/MessageReceiver';
import { getMessageTime } from '../data/messagePackets';
import type { MessagingContext } from '../data/messageServiceSender';

interface OfficeMessage {
  ServerMsgId: number;
  /** A text that is a number, such as the code of a gate, may come as one. */
  Text: string | number;
  Addressee: number;
  Time: number;
  Status: string;
  box: 'Inbox' | 'Outbox';
  vehicleId: number;
  /** The number that the phone has given the message. */
  vehicleMessageId?: number;
}

const refusal = 422;

/** The office gives no id twice, nor does that of the next walk. */
let lastId = 100;

interface Envelope {
  type: 'text' | 'list' | 'status';
  message: object;
}

/**
 * The office's messages of the vehicles, and what is on its way: the phone's queue and the channel of the linked
 * vehicle. Each keeps its order. A list is made some time before the channel sends it.
 */
export class DispatchDesk {
  vehicleId = 12;
  /** What the office's lists say of a message that nobody has read yet. */
  unreadStatus?: string = 'DELIVERED';
  /** The new messages that the phone has heard of in this vehicle. */
  readonly heard = new Set<number>();
  /** Seconds by which the office's clock is ahead of the phone's. */
  lead = 0;
  /** The numbers that the phone has given to messages which the office does not take. */
  readonly refused = new Set<number>();
  private all: OfficeMessage[] = [];
  readonly queue: BffMessage[] = [];
  private readonly channel: Envelope[] = [];
  private readonly listsInWork: object[] = [];
  /** The answer to the request for which the phone waits. */
  private answer?: { to: BffMessage; statusCode: number; json?: unknown };
  private readonly receiver = new MessageReceiver();

  get isQuiet(): boolean {
    return !this.answer && this.queue.length + this.channel.length + this.listsInWork.length === 0;
  }

  /** The messages of the linked vehicle. */
  get messages(): OfficeMessage[] {
    return this.all.filter(({ vehicleId }) => vehicleId === this.vehicleId);
  }

  /** Nobody listens to the former vehicle's channel any more. */
  turnTo(vehicleId: number): void {
    this.vehicleId = vehicleId;
    this.heard.clear();
    this.channel.length = 0;
    this.listsInWork.length = 0;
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

  write(Text: string | number): void {
    const message = this.file({ Text, Addressee: 7, box: 'Inbox', vehicleId: this.vehicleId });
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
    this.all = this.all.filter(({ ServerMsgId }) => ServerMsgId !== id);
  }

  makeList(): void {
    const of = (kind: OfficeMessage['box']) =>
      this.messages
        .filter(({ box }) => box === kind)
        .map(({ vehicleMessageId, Status, ...message }) => ({
          ...message,
          Status: Status === 'DELIVERED' ? this.unreadStatus : Status,
        }));
    this.listsInWork.push({ Inbox: of('Inbox'), Outbox: of('Outbox'), CleanMessages: 1 });
  }

  sendList(): void {
    const message = this.listsInWork.shift();
    if (message) this.channel.push({ type: 'list', message });
  }

  /** The phone gets the next message of the channel, which may repeat itself. */
  deliver(isRepeated = false): void {
    const next = isRepeated ? this.channel[0] : this.channel.shift();
    if (next?.type === 'text') {
      this.heard.add((next.message as OfficeMessage).ServerMsgId);
      this.receiver.handleReceivedMessages(next.message);
    }
    if (next?.type === 'list') this.receiver.syncTextMessages(next.message);
    if (next?.type === 'status') this.receiver.syncTextMessageStatus(next.message);
  }

  /** Sends the next request or, if there is one, delivers the answer. */
  goOn(): void {
    if (!this.answer) {
      const to = this.queue.shift();
      if (to) this.answer = { to, ...this.take(to) };
      return;
    }
    const { to, ...answer } = this.answer;
    this.answer = undefined;
    const context = JSON.parse(JSON.stringify(to.extraData ?? null)) ?? undefined;
    this.receiver.parseMessage(to.messageType, answer, context);
  }

  /** The app is ended before it can note the answer. With `isAskedAgain`, what was refused still waits then. */
  loseAnswer(isAskedAgain: boolean): void {
    if (isAskedAgain && this.answer?.statusCode === refusal) this.queue.unshift(this.answer.to);
    this.answer = undefined;
  }

  private take({ messageType, body, extraData }: BffMessage): { statusCode: number; json?: unknown } {
    const taken = { statusCode: 200 };
    if (messageType === 'GET MESSAGES') {
      if (Number((extraData as MessagingContext).Id) === this.vehicleId) this.makeList();
      return taken;
    }
    if (messageType === 'SEND MESSAGE') {
      const { message, contactId, vehicleMessageId, vehicleId } = JSON.parse(String(body));
      if (this.refused.has(vehicleMessageId))
        return { statusCode: refusal, json: { message: 'Unknown contact', errors: [] } };
      const sent = { Text: message.txt, Addressee: Number(contactId), vehicleMessageId };
      const { ServerMsgId: messageId } = this.file({ ...sent, box: 'Outbox', vehicleId: Number(vehicleId) });
      return { ...taken, json: { messageId, vehicleMessageId } };
    }
    const { messageId, vehicleId, status } = JSON.parse(String(body));
    const message = this.all.find((one) => one.ServerMsgId === messageId && one.vehicleId === vehicleId);
    if (message && status === 'deleted') this.withdraw(messageId);
    if (message && (status === 'replied' || (status === 'read' && message.Status === 'DELIVERED')))
      message.Status = status.toUpperCase();
    return taken;
  }

  private file(
    fields: Pick<OfficeMessage, 'Text' | 'Addressee' | 'box' | 'vehicleId' | 'vehicleMessageId'>,
  ): OfficeMessage {
    const message = {
      ServerMsgId: ++lastId,
      Time: getMessageTime() + this.lead,
      Status: 'DELIVERED',
      ...fields,
    };
    this.all.push(message);
    return message;
  }
}
