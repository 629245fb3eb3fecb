/*
 * Keeps the sessions of the chat's users, their open connections and the events that still wait
 * for a device. Registering creates a session, whose password later admits a connection and whose
 * token admits other requests. An event is numbered, stored and sent to the user's connected
 * devices, and it stays stored until one of them reports that number as handled. Until then, each
 * new connection of the user gets it again.
 */
import { randomUUID } from 'node:crypto';
import type { EventFrame } from '@/chat/client/chatProtocol';

/** A socket on which a user is logged in. */
export interface Device {
  userId: string;
  tell(frame: EventFrame): void;
}

interface Session {
  userId: string;
  token: string;
  password: string;
  /** The address for pushes to the device. */
  pushAddress: string;
  isTokenExpired?: boolean;
}

interface OwedEvent {
  userId: string;
  frame: EventFrame;
  onHandled?: () => void;
}

const newToken = () => `chat-${randomUUID()}`;

/** The registered and connected devices, and the events that they have not handled yet. */
export class ChatDevices {
  readonly connected = new Set<Device>();
  sessions: Session[] = [];
  /**
   * The key is the number of the frame. A Map keeps the order of insertion, so a new connection
   * gets the oldest event first.
   */
  private readonly owed = new Map<number, OwedEvent>();
  /**
   * Goes on counting after a reset, so a late report about an older event cannot match a new one.
   */
  private lastNumber = 0;

  reset(): void {
    this.sessions = [];
    this.connected.clear();
    this.owed.clear();
  }

  register(userId: string, pushAddress = ''): Session {
    const session = { userId, token: newToken(), password: randomUUID(), pushAddress };
    this.sessions.push(session);
    return session;
  }

  /** The connections of the user's devices stay open, but all other requests need a new token. */
  expireTokens(userId: string): void {
    for (const session of this.sessions) if (session.userId === userId) session.isTokenExpired = true;
  }

  renewToken(userId: string): string {
    // An expired session keeps its password and push address and gets a new token. Without one,
    // the user gets an additional session, and valid sessions stay as they are.
    const known = this.sessions.find((session) => session.userId === userId && session.isTokenExpired);
    if (!known) return this.register(userId).token;
    Object.assign(known, { token: newToken(), isTokenExpired: false });
    return known.token;
  }

  getsPushes(userId: string, pushAddress: string): boolean {
    return this.sessions.some((session) => session.userId === userId && session.pushAddress === pushAddress);
  }

  signOut(token: unknown): void {
    this.sessions = this.sessions.filter((session) => session.token !== token);
  }

  userOf(token: unknown): string | undefined {
    return this.sessions.find((session) => session.token === token && !session.isTokenExpired)?.userId;
  }

  knows(userId: string, password: string): boolean {
    // Ignores whether the token has expired, unlike userOf, so a device can still log in on the
    // socket with its password.
    return this.sessions.some((session) => session.userId === userId && session.password === password);
  }

  connect(device: Device): void {
    this.connected.add(device);
    for (const { userId, frame } of this.owed.values()) {
      if (userId === device.userId) device.tell(frame);
    }
  }

  /** Sends the event now, and again at each connection until a device has handled it. */
  tell(
    userId: string,
    record: object,
    listener: EventFrame['listener'] = 'messageListener',
    onHandled?: () => void,
  ) {
    this.lastNumber += 1;
    const frame = { listener, record, number: this.lastNumber };
    // Stored before it is sent, so the event waits here if no device is connected.
    this.owed.set(frame.number, { userId, frame, onHandled });
    this.tellConnected(userId, frame);
  }

  /**
   * Stores nothing itself: a frame that is passed here directly, such as one about typing, is lost
   * for devices that are not connected.
   */
  tellConnected(userId: string, frame: EventFrame, except?: Device): void {
    for (const device of this.connected) {
      if (device.userId === userId && device !== except) device.tell(frame);
    }
  }

  handled(device: Device, number: number): void {
    const event = this.owed.get(number);
    // Also ends here for an unknown number, because the event is then undefined. A second report
    // of the same number therefore does not run onHandled again.
    if (event?.userId !== device.userId) return;
    this.owed.delete(number);
    event.onHandled?.();
  }

  isOwedAnything(userId: string): boolean {
    return [...this.owed.values()].some((event) => event.userId === userId);
  }
}
