import { readFileSync } from 'node:fs';
import vm from 'node:vm';

/**
 * Removes functions that exist in Node.js, but not in the engine of the phones. Of `Intl` they have only a part, which
 * the app must not use.
 */
const takeAwayWhatPhonesLack = `
  for (const [owner, names] of [
    [Array, 'fromAsync'],
    [Array.prototype, 'toSorted'],
    [Object.getPrototypeOf(Uint8Array.prototype), 'toSorted toReversed with'],
    [RegExp, 'escape'],
    [ArrayBuffer.prototype, 'transfer resize'],
    [globalThis, 'Intl WebAssembly SharedArrayBuffer Atomics DisposableStack AsyncDisposableStack console'],
  ]) for (const name of names.split(' ')) delete owner[name];`;

/** Sets the clock, because the day of a road is longer than its run. */
const playTheClock = `
  globalThis.Date = class extends Date {
    constructor(...parts) {
      parts.length ? super(...parts) : super(phoneTime());
    }
    static now() {
      return phoneTime();
    }
  };`;

/**
 * Like `DateCache.cpp` of Hermes, which caches the time zone. It only asks the system again for a day that is far from
 * all formatted ones.
 */
const rememberTheZone = `
  const month = 30 * 86_400_000;
  const written = new Set();
  const { prototype } = Date;
  for (const name of ['getTimezoneOffset', 'getHours', 'getDate', 'getMonth', 'getFullYear']) {
    const read = prototype[name];
    prototype[name] = function () {
      const place = Math.floor(this / month);
      if (![place - 1, place, place + 1].some((near) => written.has(near))) {
        if (readZone()) written.clear();
        written.add(place);
      }
      return read.call(this);
    };
  }`;

const longestWait = 2 ** 31 - 1;
const scripts = new Map<string, vm.Script>();

type Job = (...args: unknown[]) => void;

/** A run of the app in its own engine. When it has ended, nothing that it waits for is delivered any more. */
export class AppProcess {
  readonly global = vm.createContext(vm.constants.DONT_CONTEXTIFY);
  private readonly startedAt = performance.now();
  private readonly timers = new Map<number, NodeJS.Timeout>();
  private readonly ending = new AbortController();
  private lastTimer = 0;
  /** Timers without a delay, and work on the native side. */
  private readonly underWay = new Set<unknown>();
  /** Timers that were due while the system let none run. */
  private readonly overdue = new Set<() => void>();
  private isAsleep = false;

  constructor(
    readonly reportFault: (fault: string) => void,
    phoneTime: () => number,
    /** Whether the time zone differs from the last one. */
    readZone: () => boolean,
  ) {
    vm.runInContext(takeAwayWhatPhonesLack, this.global);
    Object.assign(this.global, { phoneTime, readZone });
    vm.runInContext(`${playTheClock} {${rememberTheZone}}`, this.global);
    Object.assign(this.global, {
      TextEncoder,
      TextDecoder,
      atob,
      btoa,
      // Otherwise React Native replaces the promises by its own.
      HermesInternal: { hasPromise: () => true },
      setTimeout: (job: Job, wait = 0, ...args: unknown[]) => this.after(wait, () => job(...args)),
      setInterval: (job: Job, wait = 0, ...args: unknown[]) => this.after(wait, () => job(...args), true),
      requestAnimationFrame: (job: Job) => this.after(16, () => job(this.now())),
      clearTimeout: this.cancel,
      clearInterval: this.cancel,
      cancelAnimationFrame: this.cancel,
    });
  }

  /** Aborted when the process has ended. */
  get ended(): AbortSignal {
    return this.ending.signal;
  }

  get isBusy(): boolean {
    return this.underWay.size > 0;
  }

  readonly now = (): number => performance.now() - this.startedAt;

  load(bundle: string): void {
    const script = scripts.get(bundle) ?? new vm.Script(readFileSync(bundle, 'utf8'), { filename: bundle });
    scripts.set(bundle, script);
    script.runInContext(this.global);
  }

  /** All calls of the app's code go through this method. */
  run(job: () => void): void {
    if (this.ended.aborted) return;
    try {
      job();
    } catch (error) {
      this.reportFault(`Uncaught: ${(error as Error)?.stack ?? error}`);
    }
  }

  /** While the app is in the background, the system lets its timers run only during a task. */
  sleep(isAsleep: boolean): void {
    this.isAsleep = isAsleep;
    if (isAsleep) return;
    const jobs = [...this.overdue];
    this.overdue.clear();
    for (const job of jobs) job();
  }

  after(wait: number, job: () => void, repeats = false): number {
    const id = ++this.lastTimer;
    if (this.ended.aborted) return id;
    const fire = () => {
      if (this.isAsleep) return void this.overdue.add(fire);
      // An overdue timer may have been cancelled meanwhile.
      if (!this.timers.has(id)) return;
      if (!repeats) this.cancel(id);
      this.run(job);
    };
    if (!repeats && !wait) this.underWay.add(id);
    this.timers.set(id, (repeats ? setInterval : setTimeout)(fire, Math.min(wait || 0, longestWait)));
    return id;
  }

  readonly cancel = (id?: number): void => {
    if (id === undefined) return;
    clearTimeout(this.timers.get(id));
    this.timers.delete(id);
    this.underWay.delete(id);
  };

  /** Runs work on the native side. It never finishes at once: the process can end before it, or before its answer. */
  later<Result>(work: () => Result | Promise<Result>, { isEndless = false } = {}): Promise<Result> {
    if (!isEndless) this.underWay.add(work);
    return new (this.global.Promise as PromiseConstructor)((resolve, reject) => {
      setImmediate(async () => {
        if (this.ended.aborted) return;
        try {
          const result = await work();
          this.run(() => resolve(result));
        } catch (error) {
          this.run(() => reject(new this.global.Error(String(error))));
        }
        this.underWay.delete(work);
      });
    });
  }

  /** The app recognises only arrays of its own engine. */
  bytes(content: Uint8Array): Uint8Array {
    return new this.global.Uint8Array(content);
  }

  end(): void {
    this.ending.abort();
    for (const timer of this.timers.values()) clearTimeout(timer);
  }
}
