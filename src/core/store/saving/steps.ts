import { withinTime } from '@/core/utils/promises';

/** What steps need of the saved state. */
interface Keeper {
  /** Until the next `save`, every other save writes the slices that steps change as they are now. */
  hold(): void;
  /** Ends the hold and saves everything, with the id of the last request that belongs to it. */
  save(lastRequest: number | undefined): Promise<void>;
}

/** Milliseconds. Neither a step that hangs nor a full disk may hold up the driver, the saving or the queue. */
const longestWait = 10_000;

/**
 * A step of the driver's work (a start, an answer, an end) changes the state and writes requests into the queue, and
 * the app can be ended between any two of these writes. So a step counts as a whole or not at all: its requests stay
 * in the queue until the state that it leaves is saved, that state names the last of them, and the next start of the
 * app throws away those that no saved state names.
 */
class Steps {
  private keeper?: Keeper;
  private openCount = 0;
  private limit?: ReturnType<typeof setTimeout>;
  private lastRequest?: number;
  /** One for each request that the next save includes. Each is told whether the save worked. */
  private readonly listeners: ((isSaved: boolean) => Promise<void>)[] = [];
  private lastRequestWritten?: Promise<unknown>;
  private lastRequestSaved: Promise<void> = Promise.resolve();

  /** Called once, when the store is made. */
  bind(keeper: Keeper): void {
    this.keeper = keeper;
  }

  get isOpen(): boolean {
    return this.openCount > 0;
  }

  /**
   * Resolves when the step is saved. A step that begins while another is open is part of that one, and is saved with
   * it.
   */
  async take<Result>(work: () => Promise<Result>): Promise<Result> {
    const isFirst = this.openCount++ === 0;
    if (isFirst) this.hold();
    try {
      return await work();
    } finally {
      // The work may not have waited for its last request, without which the step cannot be saved.
      if (isFirst) await this.lastRequestWritten;
      if (--this.openCount === 0) await this.saveSoFar();
    }
  }

  /** Saves what the open step has done until now, before it does something that cannot be undone. Never rejects. */
  async saveSoFar(): Promise<void> {
    clearTimeout(this.limit);
    const listeners = this.listeners.splice(0);
    const saving = this.keeper?.save(this.lastRequest) ?? Promise.resolve();
    if (this.isOpen) this.hold();
    // A failure to save is logged already.
    const isSaved = await withinTime(longestWait, saving).then(
      () => true,
      () => false,
    );
    await Promise.all(listeners.map((listener) => listener(isSaved)));
  }

  /**
   * Writes a request as part of the open step; `write` gives its id. When the state cannot be saved, the queue is all
   * that is left of the driver's work: `keep` then has to make the request count by itself.
   */
  addRequest(write: () => Promise<number>, keep: (id: number) => Promise<unknown>): Promise<number> {
    let release: () => void;
    this.lastRequestSaved = new Promise((resolve) => {
      release = resolve;
    });
    const isPartOfMore = this.isOpen;
    const written = this.take(async () => {
      let id: number | undefined;
      try {
        id = await write();
        this.lastRequest = id;
        return id;
      } finally {
        this.listeners.push(async (isSaved) => {
          if (!isSaved && id !== undefined) await keep(id).catch(() => undefined);
          release();
        });
      }
    });
    if (isPartOfMore) this.lastRequestWritten = written.catch(() => undefined);
    return written;
  }

  /** Resolves when every request that is in the queue by now may go out. */
  whenRequestsCount(): Promise<void> {
    return this.lastRequestSaved;
  }

  private hold(): void {
    this.keeper?.hold();
    this.limit = setTimeout(() => void this.saveSoFar(), longestWait);
  }
}

export const steps = new Steps();
