import { trackingConstants } from '@/core/constants/trackingConstants';
import { preferencesStore } from '@/platform/storage/preferencesStore';

const group = trackingConstants.BACKGROUND_API_PREFERENCE;

/**
 * A timer that runs once. That it was started is stored, so that the next run of the app can start it again. Each call
 * has to wait for the one before.
 */
export class PersistentTimer {
  private timer?: ReturnType<typeof setTimeout>;

  constructor(readonly jobKey: string) {}

  async start(callback: () => void, milliseconds: number): Promise<void> {
    await this.stop();
    this.timer = setTimeout(callback, milliseconds);
    await this.saveTimerId(Number(this.timer));
  }

  /** Resolves with whether the timer was started, by this run of the app or an earlier one. */
  async stop(): Promise<boolean> {
    const isRunning = await this.isRunning();
    // Not by the stored id: an id of an earlier run can belong to another timer by now.
    clearTimeout(this.timer);
    if (!isRunning) return false;
    await this.saveTimerId(0);
    return true;
  }

  /** True until the timer is stopped, even after its time is over. */
  async isRunning(): Promise<boolean> {
    return (await this.getTimerId()) !== 0;
  }

  async getTimerId(): Promise<number> {
    return Number.parseInt((await preferencesStore.getData(this.storedKey, group)) ?? '', 10) || 0;
  }

  saveTimerId(id: number): Promise<void> {
    return preferencesStore.setData(this.storedKey, String(id), group);
  }

  private get storedKey(): string {
    return `${this.jobKey}_timerId`;
  }
}
