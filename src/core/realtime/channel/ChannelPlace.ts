import { tryStep } from '@/core/utils/failures';
import type { RealTimeClient } from '@/platform/realtime/realTimeClient';
import { keyValueStore } from '@/platform/storage/keyValueStore';

const key = 'realTimePlace';
const tokensInMillisecond = 10_000n;

/**
 * The place of the last received message in the channels of one vehicle link. It is stored, and so outlasts dead spots
 * and restarts.
 */
export class ChannelPlace {
  private timetoken?: string;

  /** `linkTime`: when the driver linked the vehicle, in milliseconds since 1970. */
  constructor(readonly linkTime: number) {}

  /**
   * The place from which to listen. Before the first message this is the moment of the link, since the office answers
   * sooner than the device listens. That moment is counted back from the service's clock: the device's own may be
   * wrong.
   */
  async find(client: RealTimeClient): Promise<string> {
    const place = this.timetoken ?? (await this.readStored()) ?? (await this.momentOfLink(client));
    if (!this.timetoken) this.moveTo(place);
    return this.timetoken ?? place;
  }

  moveTo(timetoken: string): void {
    this.timetoken = timetoken;
    void tryStep('place in the channel', () => keyValueStore.setItem(key, `${this.linkTime} ${timetoken}`));
  }

  private async readStored(): Promise<string | undefined> {
    const [linkTime, timetoken] = (await keyValueStore.getItem(key).catch(() => undefined))?.split(' ') ?? [];
    return Number(linkTime) === this.linkTime ? timetoken : undefined;
  }

  private async momentOfLink(client: RealTimeClient): Promise<string> {
    const now = BigInt(await client.time());
    const sinceLink = Math.max(0, Math.ceil(Date.now() - this.linkTime));
    return String(now - BigInt(sinceLink + 1) * tokensInMillisecond);
  }
}
