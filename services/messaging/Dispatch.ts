import type { RealTime } from '../realtime/RealTime';

/** A text message in the format of the real-time channel. */
export interface OfficeMessage {
  ServerMsgId: number;
  Text: string;
  /** The id of the dispatcher. 0 stands for all. */
  Addressee: number;
  /** Seconds since 2000. */
  Time: number;
  Status: string;
}

interface Mailbox {
  Inbox: OfficeMessage[];
  Outbox: OfficeMessage[];
}

const contacts = [
  { Id: 7, Name: 'Marta Jansen' },
  { Id: 8, Name: 'Tom de Wit' },
  { Id: 9, Name: 'Workshop' },
];
const marta = 7;
const greeting = 'Hello, Marta here at the desk today. Write to me if anything comes up. Safe trip!';

/** The age in hours, the mailbox and the text. */
const earlier: [number, keyof Mailbox, string][] = [
  [51, 'Inbox', 'The tail lift is booked for its inspection on Friday at 7:30.'],
  [50.8, 'Outbox', 'Noted. I will leave the truck at the workshop on Thursday evening.'],
  [27, 'Inbox', 'The gate in Houten has moved to the back of the site: 52.0281, 5.1863'],
  [26.5, 'Outbox', 'Found it, thanks. Two pallets were refused, the wrapping was torn.'],
  [26.4, 'Inbox', 'Bring them back to the depot. The claim form is at https://example.com/claims'],
];

const answers: [RegExp, string][] = [
  [/late|jam|traffic|delay/i, 'Thanks for telling us. I will let the customer know.'],
  [/damage|broken|tyre|defect/i, 'Please send a picture if you have not yet. The workshop will call you.'],
  [/\?/, 'Let me check, I will come back to you in a few minutes.'],
];

/** Milliseconds. */
const listDelay = 1000;

const now = () => Math.floor((Date.now() - Date.UTC(2000, 0, 1)) / 1000);

/** The dispatchers, who keep the text messages of each vehicle. They only read and answer after `beginShift`. */
export class Dispatch {
  private readonly mailboxes = new Map<number, Mailbox>();
  /** Starts with the time: apps keep their messages when the services are restarted, and need greater ids then. */
  private lastId = now();
  private isManned = false;
  private readonly greeted = new Set<number>();

  constructor(private readonly realTime: RealTime) {}

  reset(): void {
    this.mailboxes.clear();
    this.greeted.clear();
    this.isManned = false;
  }

  /** From now on each vehicle has earlier messages, its driver is greeted, and his messages are read and answered. */
  beginShift(): void {
    this.isManned = true;
  }

  /** Greets each vehicle once, after the driver has answered the questions at the start of his shift. */
  greet(vehicleId: number): void {
    if (this.greeted.has(vehicleId)) return;
    this.greeted.add(vehicleId);
    this.later(10_000, () => this.write(vehicleId, greeting));
  }

  /** A dispatcher writes to the vehicle. */
  write(vehicleId: number, Text: string, Priority = 0, from = marta): OfficeMessage {
    const message = this.file(vehicleId, 'Inbox', { Text, Addressee: from });
    this.realTime.publish(vehicleId, { Type: 'TextMessageDispatcher', Message: { ...message, Priority } });
    return message;
  }

  /** A dispatcher reads all that the driver has written. */
  read(vehicleId: number): void {
    for (const message of this.mailboxOf(vehicleId).Outbox.filter(({ Status }) => Status !== 'READ')) {
      message.Status = 'READ';
      const { ServerMsgId, Status } = message;
      this.realTime.publish(vehicleId, { Type: 'TextMessageStatus', Message: { ServerMsgId, Status } });
    }
  }

  /** Adds a message without sending it. The vehicle gets it with its next sync. */
  file(vehicleId: number, box: keyof Mailbox, fields: Partial<OfficeMessage>): OfficeMessage {
    const messages = this.mailboxOf(vehicleId)[box];
    const message = {
      Text: '',
      Addressee: marta,
      Time: now(),
      Status: 'DELIVERED',
      ...fields,
      ServerMsgId: ++this.lastId,
    };
    messages.push(message);
    return message;
  }

  /** Adds a message from the driver. */
  receive(vehicleId: number, Text: string, Addressee: number): OfficeMessage {
    const answer = answers.find(([words]) => words.test(Text))?.[1] ?? 'Got it, thank you.';
    this.later(2500, () => this.read(vehicleId));
    this.later(6000, () => this.write(vehicleId, answer, 0, Addressee || marta));
    return this.file(vehicleId, 'Outbox', { Text, Addressee });
  }

  /** `status` has the form in which the app reports it. */
  update(vehicleId: number, messageId: number, status: string): void {
    const mailbox = this.mailboxOf(vehicleId);
    for (const messages of [mailbox.Inbox, mailbox.Outbox]) {
      const position = messages.findIndex(({ ServerMsgId }) => ServerMsgId === messageId);
      const message = messages[position];
      if (!message) continue;
      if (status === 'deleted') messages.splice(position, 1);
      else if (status !== 'delivered' && message.Status !== 'REPLIED') message.Status = status.toUpperCase();
    }
  }

  /** Sends the list with a delay, so that a message written meanwhile arrives before it. */
  sync(vehicleId: number): void {
    const mailbox = this.mailboxOf(vehicleId);
    const Message = { ...structuredClone(mailbox), CleanMessages: 1 };
    setTimeout(() => {
      const isReset = this.mailboxes.get(vehicleId) !== mailbox;
      if (!isReset) this.realTime.publish(vehicleId, { Type: 'TextMessageSync', Message });
    }, listDelay).unref();
  }

  sendAddressBook(vehicleId: number): void {
    this.realTime.publish(vehicleId, { Type: 'AddressBook', Message: { Contacts: contacts } });
  }

  private mailboxOf(vehicleId: number): Mailbox {
    const known = this.mailboxes.get(vehicleId);
    if (known) return known;
    const mailbox: Mailbox = { Inbox: [], Outbox: [] };
    this.mailboxes.set(vehicleId, mailbox);
    for (const [hours, box, Text] of this.isManned ? earlier : []) {
      this.file(vehicleId, box, { Text, Time: now() - Math.round(hours * 3600), Status: 'READ' });
    }
    return mailbox;
  }

  private later(milliseconds: number, act: () => void): void {
    if (this.isManned) setTimeout(act, milliseconds).unref();
  }
}
