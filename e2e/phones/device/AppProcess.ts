import { readFileSync } from 'node:fs';
import vm from 'node:vm';

/** What Node's engine has and the phones' engine lacks. They have a part of `Intl`, on which nothing may count. */
const takeAwayWhatPhonesLack = `
  for (const [owner, names] of [
    [Array, 'fromAsync'],
    [Array.prototype, 'toSorted'],
    [Object.getPrototypeOf(Uint8Array.prototype), 'toSorted toReversed with'],
    [RegExp, 'escape'],
    [ArrayBuffer.prototype, 'transfer resize'],
    [globalThis, 'Intl WebAssembly SharedArrayBuffer Atomics DisposableStack AsyncDisposableStack console'],
  ]) for (const name of names.split(' ')) delete owner[name];`;

/** The day of a road is longer than its run. */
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
 * As `DateCache.cpp` of Hermes: it remembers the offsets around the days that it has written, and asks the system for
 * the time zone only with a day far from them.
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

/** One run of the app, in an engine of its own. Once it has ended, nothing that it waits for comes any more. */
export class AppProcess {
  readonly global = vm.createContext(vm.constants.DONT_CONTEXTIFY);
  private readonly startedAt = performance.now();
  private readonly timers = new Map<number, NodeJS.Timeout>();
  private readonly ending = new AbortController();
  private lastTimer = 0;
  /** Timers without a wait, and work of the native side. */
  private readonly underWay = new Set<unknown>();
  /** Timers whose time came while the system let none run. */
  private readonly overdue = new Set<() => void>();
  private isAsleep = false;

  constructor(
    readonly reportFault: (fault: string) => void,
    phoneTime: () => number,
    /** Tells whether it is another one than before. */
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
      // Without it React Native puts in promises of its own.
      HermesInternal: { hasPromise: () => true },
      setTimeout: (job: Job, wait = 0, ...args: unknown[]) => this.after(wait, () => job(...args)),
      setInterval: (job: Job, wait = 0, ...args: unknown[]) => this.after(wait, () => job(...args), true),
      requestAnimationFrame: (job: Job) => this.after(16, () => job(this.now())),
      clearTimeout: this.cancel,
      clearInterval: this.cancel,
      cancelAnimationFrame: this.cancel,
    });
  }

  /** Tells what the process holds open that the process has ended. */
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

  /** Every way into the app's code leads through here. */
  run(job: () => void): void {
    if (this.ended.aborted) return;
    try {
      job();
    } catch (error) {
      this.reportFault(`Uncaught: ${(error as Error)?.stack ?? error}`);
    }
  }

  /** Out of sight the system lets timers run only while it waits for a task. */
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
      // An overdue timer may have been cancelled since.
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

  /** Work of the native side. It is never done at once, so the process can end before it, or before its answer. */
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

  /** The app knows only the arrays of its own engine for what they are. */
  bytes(content: Uint8Array): Uint8Array {
    return new this.global.Uint8Array(content);
  }

  end(): void {
    this.ending.abort();
    for (const timer of this.timers.values()) clearTimeout(timer);
  }
}
