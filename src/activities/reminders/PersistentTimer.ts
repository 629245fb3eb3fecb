import { trackingConstants } from '@/core/constants/trackingConstants';
import { preferencesStore } from '@/platform/storage/preferencesStore';

const group = trackingConstants.BACKGROUND_API_PREFERENCE;

/**
 * A timer that runs once. The note that it was started outlives the app, so that the next run can start it again. Calls
 * must follow one another.
 */
export class PersistentTimer {
  private timer?: ReturnType<typeof setTimeout>;

  constructor(readonly jobKey: string) {}

  async start(callback: () => void, milliseconds: number): Promise<void> {
    await this.stop();
    this.timer = setTimeout(callback, milliseconds);
    await this.saveTimerId(Number(this.timer));
  }

  /** Tells whether the timer was started, also by an earlier run of the app. */
  async stop(): Promise<boolean> {
    const isRunning = await this.isRunning();
    // The timer is not ended by its stored id: the id of an earlier run may be that of another timer by now.
    clearTimeout(this.timer);
    if (!isRunning) return false;
    await this.saveTimerId(0);
    return true;
  }

  /** True until the timer is stopped, also when its time is over. */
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
