import './tellLostConnections';
import { deviceInfo } from '../device/deviceInfo';
import { platformKind } from '../device/platformKind';

export interface RealTimeSettings {
  userId: string;
  subscribeKey: string;
  /** The service's address, scheme included; without it, the one that its makers run. */
  address?: string;
}

export interface RealTimeMessage {
  channel: string;
  message: unknown;
  /** Its place among all messages: tenths of a microsecond since 1970, by the service's clock. */
  timetoken: string;
}

export interface RealTimeStatus {
  category: string;
}

export interface RealTimeListener {
  message(event: RealTimeMessage): void;
  status(event: RealTimeStatus): void;
}

/** The client tries nothing a second time: only its user, who knows the last message, can go on without losing one. */
export interface RealTimeClient {
  /** The service's clock, as a time token. */
  time(): Promise<string>;
  /** Brings everything that is newer than the time token, in place of what the client listened to before. */
  subscribe(channels: string[], timetoken: string): void;
  unsubscribeAll(): void;
  /** Oldest first. */
  lastMessages(channel: string, count: number): Promise<RealTimeMessage[]>;
  addPushChannels(channels: string[], token: string): Promise<unknown>;
  removePushChannels(channels: string[], token: string): Promise<unknown>;
}

export const realTimeCategories = {
  connected: 'PNConnectedCategory',
  reconnected: 'PNReconnectedCategory',
  badRequest: 'PNBadRequestCategory',
  networkIssues: 'PNNetworkIssuesCategory',
  timeout: 'PNTimeoutCategory',
  unknown: 'PNUnknownCategory',
  /** After these two the client stays off. */
  connectionError: 'PNConnectionErrorCategory',
  disconnectedUnexpectedly: 'PNDisconnectedUnexpectedlyCategory',
} as const;

/** Also loads the code of the client, which fails in a browser without network. */
export async function createRealTimeClient(
  { userId, subscribeKey, address }: RealTimeSettings,
  listener: RealTimeListener,
): Promise<RealTimeClient> {
  const { default: PubNub } = await import('pubnub');
  const [scheme, origin] = address?.split('://') ?? [];
  const settings = {
    userId,
    subscribeKey,
    ...(origin && { origin, ssl: scheme === 'https' }),
    retryConfiguration: PubNub.NoneRetryPolicy(),
    listenToBrowserNetworkEvents: false,
  };
  const pubnub = new PubNub(settings);
  pubnub.addListener({
    message: ({ channel, message, timetoken }) => listener.message({ channel, message, timetoken }),
    status: (event) => listener.status(event),
  });
  let subscription: ReturnType<typeof pubnub.subscriptionSet> | undefined;
  const unsubscribeAll = () => {
    subscription?.unsubscribe();
    subscription = undefined;
  };
  const pushSettings = (channels: string[], device: string) =>
    platformKind() === 'ios'
      ? ({
          channels,
          device,
          pushGateway: 'apns2',
          environment: 'production',
          topic: deviceInfo.packageId,
        } as const)
      : ({ channels, device, pushGateway: 'fcm' } as const);

  return {
    time: async () => String((await pubnub.time()).timetoken),
    subscribe(channels, timetoken) {
      unsubscribeAll();
      // Subscribing through the client itself would bring back every channel that it has ever listened to.
      subscription = pubnub.subscriptionSet({ channels });
      subscription.subscribe({ timetoken });
    },
    unsubscribeAll,
    async lastMessages(channel, count) {
      const { channels } = await pubnub.fetchMessages({ channels: [channel], count });
      return (Object.values(channels)[0] ?? []).map(({ message, timetoken }) => ({
        channel,
        message,
        timetoken: String(timetoken),
      }));
    },
    addPushChannels: (channels, token) => pubnub.push.addChannels(pushSettings(channels, token)),
    removePushChannels: (channels, token) => pubnub.push.removeChannels(pushSettings(channels, token)),
  };
}
