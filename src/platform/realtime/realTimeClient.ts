import './tellLostConnections';
import { deviceInfo } from '../device/deviceInfo';
import { platformKind } from '../device/platformKind';

export interface RealTimeSettings {
  userId: string;
  subscribeKey: string;
  /** The address of the service with its scheme. By default that of the provider. */
  address?: string;
}

export interface RealTimeMessage {
  channel: string;
  message: unknown;
  /** The position among all messages: tenths of a microsecond since 1970 by the clock of the service. */
  timetoken: string;
}

export interface RealTimeStatus {
  category: string;
}

export interface RealTimeListener {
  message(event: RealTimeMessage): void;
  status(event: RealTimeStatus): void;
}

/** The client does not repeat failed requests. Its user knows the last message, and can continue without losing one. */
export interface RealTimeClient {
  /** The clock of the service, as a time token. */
  time(): Promise<string>;
  /** Reports all messages after the time token. Replaces the last subscription. */
  subscribe(channels: string[], timetoken: string): void;
  unsubscribeAll(): void;
  /** Oldest first. */
  lastMessages(channel: string, count: number): Promise<RealTimeMessage[]>;
  /** The device then gets the pushes of these channels only. */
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
  /** After `connectionError` and `disconnectedUnexpectedly` the client stays disconnected. */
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
      // `pubnub.subscribe` would add all channels of earlier subscriptions.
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
    async addPushChannels(channels, token) {
      const settings = pushSettings(channels, token);
      const { channels: _, ...device } = settings;
      // A vehicle that was left in a dead spot may still have its pushes sent here.
      await pubnub.push.deleteDevice(device);
      await pubnub.push.addChannels(settings);
    },
    removePushChannels: (channels, token) => pubnub.push.removeChannels(pushSettings(channels, token)),
  };
}
