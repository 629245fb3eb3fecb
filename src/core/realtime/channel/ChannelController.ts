import { userTokenClaims } from '@/core/constants/userTokenClaims';
import { duties } from '@/core/duties';
import { findEnvironment } from '@/core/environments/environments';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { outlineOf } from '@/core/logging/outlineOf';
import { store } from '@/core/store/store';
import { deviceInfo } from '@/platform/device/deviceInfo';
import {
  realTimeCategories as categories,
  createRealTimeClient,
  type RealTimeClient,
  type RealTimeMessage,
  type RealTimeStatus,
} from '@/platform/realtime/realTimeClient';
import { pubnubActions } from '../state/pubnubActions';
import { ChannelPlace } from './ChannelPlace';

/** Milliseconds before the next try: the first wait, which doubles with each failure, and the longest. */
export const channelTimes = { firstWait: 1000, longestWait: 15_000 };

const historyLength = 100;

const statusLines: Readonly<Record<string, string | undefined>> = {
  [categories.connected]: 'Connected',
  [categories.badRequest]: 'Bad Request',
  [categories.networkIssues]: 'Network Issue',
  [categories.reconnected]: 'Reconnected',
  [categories.timeout]: 'Timeout error',
  [categories.unknown]: 'Unknown : Non-200 HTTP response from Pubnub Server',
};

const logInfo = (...parts: unknown[]) => logger.info(LogFeatures.COMMUNICATION, ...parts);
const logDebug = (...parts: unknown[]) => logger.debug(LogFeatures.COMMUNICATION, ...parts);

interface Subscription {
  channels: string[];
  subscribeKey: string;
  place: ChannelPlace;
}

interface PushChange {
  action: 'add' | 'remove';
  channels: string[];
  token: string;
}

/** Listens to a vehicle's two channels, and after each break continues behind the last message that has arrived. */
export class ChannelController {
  private client?: { settings: string; made: Promise<RealTimeClient> };
  /** The client that listens now. */
  pubnub?: RealTimeClient;
  private subscription?: Subscription;
  private place?: ChannelPlace;
  /** The number of the present try to connect. A try ends when a later one has begun. */
  private tries = 0;
  private failures = 0;
  private connectedAt?: number;
  private nextTry?: ReturnType<typeof setTimeout>;
  /** Changes of the push registration that the service has not confirmed, oldest first. */
  private pushChanges: PushChange[] = [];
  private changingPushes = Promise.resolve();

  pnSubscribe(channel1: string, channel2: string, subscribeKey: string): void {
    logInfo('usePubNubHook | Subscribe channels', channel1, channel2);
    const linkTime = store.getState().auth.linkTime ?? Date.now();
    if (this.place?.linkTime !== linkTime) this.place = new ChannelPlace(linkTime);
    const before = this.subscription;
    const channels = [channel1, channel2];
    const isSame = before?.place === this.place && before.subscribeKey === subscribeKey;
    if (isSame && String(before.channels) === String(channels)) return;
    this.subscription = { channels, subscribeKey, place: this.place };
    this.failures = 0;
    void this.connect();
  }

  pnUnsubscribe(channel1: string, _channel2: string): void {
    logInfo('usePubNubHook | unsubscribe channel: ', channel1);
    this.close();
  }

  /** Handles the channel's last messages as if they had just arrived. */
  async pnHistory(channel: string): Promise<void> {
    const messages = await (await this.getClient()).lastMessages(channel, historyLength);
    logInfo('usePubNubHook | history data ', messages.length);
    for (const message of messages) this.handleMessageEvent(message);
  }

  pnAddPushChannel(channel1: string, channel2: string, token: string): void {
    logInfo('usePubNubHook | add push channel with token', channel1, { token });
    this.changePushes({ action: 'add', channels: [channel1, channel2], token });
  }

  pnRemovePushChannel(channel1: string, channel2: string, token: string): void {
    logInfo('usePubNubHook | remove push channel with token', channel1, { token });
    this.changePushes({ action: 'remove', channels: [channel1, channel2], token });
  }

  /** Called when the network changes, which a request that waits for messages does not notice. */
  followNetwork(isConnected: boolean): void {
    if (!isConnected) {
      this.tryLater();
      return;
    }
    this.failures = 0;
    void this.connect();
    this.changePushes();
  }

  close(): void {
    this.subscription = undefined;
    this.disconnect();
  }

  private async connect(): Promise<void> {
    const { subscription } = this;
    if (!subscription) return;
    this.disconnect();
    const thisTry = this.tries;
    try {
      const client = await this.getClient(subscription.subscribeKey);
      const timetoken = await subscription.place.find(client);
      if (thisTry !== this.tries) return;
      client.subscribe(subscription.channels, timetoken);
      this.pubnub = client;
    } catch (error) {
      logInfo('usePubNubHook | exception | ', String(error));
      if (thisTry === this.tries) this.tryLater();
    }
  }

  private disconnect(): void {
    this.tries += 1;
    clearTimeout(this.nextTry);
    const { pubnub } = this;
    this.pubnub = undefined;
    this.connectedAt = undefined;
    pubnub?.unsubscribeAll();
    store.dispatch(pubnubActions.setPubnubConnectedState(false));
  }

  private tryLater(): void {
    if (!this.subscription) return;
    // Only a connection that has lasted for a while makes the next wait short again.
    if (this.connectedAt && Date.now() - this.connectedAt > channelTimes.longestWait) this.failures = 0;
    this.disconnect();
    const wait = Math.min(channelTimes.firstWait * 2 ** this.failures, channelTimes.longestWait);
    this.failures += 1;
    this.nextTry = setTimeout(() => void this.connect(), wait);
  }

  /** A client serves one key, one driver and one environment. */
  private async getClient(subscribeKey = store.getState().pubnub.channelInfo?.subKey ?? '') {
    const { auth, config } = store.getState();
    const backOffice = auth.user?.[userTokenClaims.dovra] as { driverId?: string | number } | undefined;
    const userId = String(backOffice?.driverId ?? (await deviceInfo.uniqueId()));
    const address = findEnvironment(config.environment?.name).realTimeService;
    const settings = JSON.stringify([userId, subscribeKey, address]);
    if (this.client?.settings !== settings) {
      const made = createRealTimeClient(
        { userId, subscribeKey, address },
        { message: (event) => this.handleLiveMessage(event), status: (event) => this.handleStatus(event) },
      );
      this.client = { settings, made };
      made.catch(() => {
        this.client = undefined;
      });
    }
    return this.client.made;
  }

  private handleLiveMessage(event: RealTimeMessage): void {
    // Messages of an answer that was being processed when the vehicle was given back can still arrive.
    if (!this.pubnub || !this.subscription) return;
    this.subscription.place.moveTo(event.timetoken);
    this.handleMessageEvent(event);
  }

  private handleMessageEvent(event: RealTimeMessage): void {
    try {
      const { channel, timetoken, message } = event;
      logInfo('usePubNubHook | handleMessageEvent  - events: ', { channel, timetoken });
      const envelope = typeof message === 'object' ? message : JSON.parse(String(message));
      logInfo('usePubNubHook | handleMessageEvent  - events: ', outlineOf(envelope));
      duties().routeChannelMessage(envelope);
    } catch (error) {
      logInfo('usePubNubHook | exception | ', String(error));
    }
  }

  private handleStatus(event: RealTimeStatus): void {
    const { category } = event;
    const isConnected = category === categories.connected || category === categories.reconnected;
    store.dispatch(pubnubActions.setPubnubConnectedState(isConnected));
    const line = statusLines[category];
    if (line) logDebug(`usePubNubHook | PubNub status: ${line}`);
    else logDebug('usePubNubHook | PubNub category unknown - event: ', event);

    if (isConnected) {
      this.connectedAt = Date.now();
      this.changePushes();
    }
    if (category === categories.connectionError || category === categories.disconnectedUnexpectedly) {
      // Waits a moment, since the client calls this in the middle of its own work.
      const thisTry = this.tries;
      queueMicrotask(() => thisTry === this.tries && this.tryLater());
    }
  }

  /** A change that fails waits for the next connection: a driver may link or leave his vehicle in a dead spot. */
  private changePushes(change?: PushChange): void {
    if (change) {
      const isOvertaken = ({ channels, token }: PushChange) =>
        token === change.token && String(channels) === String(change.channels);
      this.pushChanges = [...this.pushChanges.filter((earlier) => !isOvertaken(earlier)), change];
    }
    this.changingPushes = this.changingPushes.then(async () => {
      for (const waiting of this.pushChanges) {
        if (await this.sendPushChange(waiting)) {
          this.pushChanges = this.pushChanges.filter((other) => other !== waiting);
        }
      }
    });
  }

  private async sendPushChange({ action, channels, token }: PushChange): Promise<boolean> {
    const line =
      action === 'add'
        ? 'usePubNubHook | pnAddPushChannel | add channels status'
        : 'usePubNubHook | pnRemovePushChannel | removeChannels status';
    try {
      const client = await this.getClient();
      await (action === 'add'
        ? client.addPushChannels(channels, token)
        : client.removePushChannels(channels, token));
      logInfo(line, { error: false });
      return true;
    } catch (error) {
      // The failure itself may name the address of the request, and the token is part of that.
      logInfo(line, { error: true, category: (error as { status?: RealTimeStatus }).status?.category });
      return false;
    }
  }
}
