/** What the office sends to a vehicle of the older platform. */
export interface VehicleMessage {
  Type: string;
  Message: unknown;
}

/** What the fleet platform tells a driver. */
export interface FleetEvent {
  /** Such as "position.registered". */
  detailType: string;
  detail: object;
  detailHeader: { userId: string; driverId?: string; assetId?: string };
}

export interface Publication {
  channel: string;
  message: unknown;
  timetoken: bigint;
}

/** A listener that is further behind than this misses the oldest, as with the real service. */
const keptPublications = 5000;

/** How the other services, and tests, reach a driver who has asked for nothing. */
export class RealTime {
  /** The push addresses of devices, by channel. */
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

  /** Reaches whoever has linked the vehicle, also when he is out of reach for now. A text goes out as it is. */
  publish(vehicleId: number | string, message: VehicleMessage | string): void {
    this.publications.push({ channel: channelOf(vehicleId, true), message, timetoken: this.now() });
    if (this.publications.length > keptPublications) this.publications.shift();
    for (const wake of [...this.waiting]) wake();
  }

  /** The listener hears when an app wants a vehicle's messages: after the link, and again at each of its starts. */
  onSubscribed(listener: (vehicleId: number) => void): void {
    this.subscriptionListeners.push(listener);
  }

  /** Reaches the driver whose `userId` the header names, through the chat service's feed. */
  sendEvent(event: FleetEvent): void {
    for (const listener of this.eventListeners) listener(event);
  }

  /** For the service that carries the events: it hands on `asFeedRecord(event)`. */
  onEvent(listener: (event: FleetEvent) => void): void {
    this.eventListeners.push(listener);
  }

  noteSubscription(vehicleId: number): void {
    for (const listener of this.subscriptionListeners) listener(vehicleId);
  }

  /** In tenths of a microsecond since 1970, and never the same twice. */
  now(): bigint {
    const clock = BigInt(Date.now()) * 10_000n;
    this.lastTimetoken = clock > this.lastTimetoken ? clock : this.lastTimetoken + 1n;
    return this.lastTimetoken;
  }

  since(timetoken: bigint, channels: readonly string[]): Publication[] {
    return this.publications.filter((one) => one.timetoken > timetoken && channels.includes(one.channel));
  }

  /** Resolves when anything is published, or when nobody waits any more. */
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

/** A vehicle has one channel for the installation that asks, and one that outlasts it. */
export const channelOf = (vehicleId: unknown, isPersistent: boolean): string =>
  `veh-${vehicleId}-${isPersistent ? 'b' : 'a'}`;

/** The event as the chat service's feed brings it to an open app. */
export const asFeedRecord = (event: FleetEvent) => ({
  name: event.detailType,
  notification: false,
  detail: { source: 'core.mobilePush', ...event },
});
