/** A message from the office to a vehicle of the older platform. */
export interface VehicleMessage {
  Type: string;
  Message: unknown;
}

/** An event of the fleet platform for a driver. */
export interface FleetEvent {
  /** For example "position.registered". */
  detailType: string;
  detail: object;
  detailHeader: { userId: string; driverId?: string; assetId?: string };
}

export interface Publication {
  channel: string;
  message: unknown;
  timetoken: bigint;
}

/** A client that is further behind misses the oldest messages, as with the real service. */
const keptPublications = 5000;

/** Sends messages and events to drivers, for the other services and for tests. */
export class RealTime {
  /** The push addresses of devices by channel. */
  readonly pushTokens = new Map<string, Set<string>>();
  private publications: Publication[] = [];
  private lastTimetoken = 0n;
  private readonly waiting = new Set<() => void>();
  private readonly subscriptionListeners: ((vehicleId: number) => void)[] = [];
  private readonly eventListeners: ((event: FleetEvent) => void)[] = [];

  reset(): void {
    this.publications = [];
    this.pushTokens.clear();
  }

  /** Sends a message to everybody who has linked the vehicle, even if he is offline now. A text is sent unchanged. */
  publish(vehicleId: number | string, message: VehicleMessage | string): void {
    this.publications.push({ channel: channelOf(vehicleId, true), message, timetoken: this.now() });
    if (this.publications.length > keptPublications) this.publications.shift();
    for (const wake of [...this.waiting]) wake();
  }

  /** Calls the listener when an app subscribes to a vehicle's messages: after the link, and at each start. */
  onSubscribed(listener: (vehicleId: number) => void): void {
    this.subscriptionListeners.push(listener);
  }

  /** Sends an event to the driver whose `userId` is in the header, over the chat service. */
  sendEvent(event: FleetEvent): void {
    for (const listener of this.eventListeners) listener(event);
  }

  /** For the chat service, which passes the events on as `asFeedRecord(event)`. */
  onEvent(listener: (event: FleetEvent) => void): void {
    this.eventListeners.push(listener);
  }

  noteSubscription(vehicleId: number): void {
    for (const listener of this.subscriptionListeners) listener(vehicleId);
  }

  /** Tenths of a microsecond since 1970, and different at each call. */
  now(): bigint {
    const clock = BigInt(Date.now()) * 10_000n;
    this.lastTimetoken = clock > this.lastTimetoken ? clock : this.lastTimetoken + 1n;
    return this.lastTimetoken;
  }

  since(timetoken: bigint, channels: readonly string[]): Publication[] {
    return this.publications.filter((one) => one.timetoken > timetoken && channels.includes(one.channel));
  }

  /** Resolves when something is published, or when the client has given up. */
  nextPublication(givenUp: AbortSignal): Promise<void> {
    return new Promise((resolve) => {
      const wake = () => {
        this.waiting.delete(wake);
        givenUp.removeEventListener('abort', wake);
        resolve();
      };
      this.waiting.add(wake);
      givenUp.addEventListener('abort', wake);
    });
  }
}

/** A vehicle has a channel for the installation of the app, and one that outlasts it. */
export const channelOf = (vehicleId: unknown, isPersistent: boolean): string =>
  `veh-${vehicleId}-${isPersistent ? 'b' : 'a'}`;

/** The event in the format in which the chat service sends it to an open app. */
export const asFeedRecord = (event: FleetEvent) => ({
  name: event.detailType,
  notification: false,
  detail: { source: 'core.mobilePush', ...event },
});
