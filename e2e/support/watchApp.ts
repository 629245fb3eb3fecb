import type { BrowserContext, Page } from '@playwright/test';

// Roads do not wait for a time, because one second on one machine is ten on another. They wait for the work of the app,
// and keep its timers from running out too early.

interface AppWatch {
  /** The running work, and all timers that were set for this time or less. */
  work(longestTimer: number): string[];
  holdTimers(areHeld: boolean): void;
}

declare const appWatch: AppWatch;
declare const scheduler: { postTask(task: () => void, options: object): Promise<void> };

/** To be called before the app is opened. `test` does so for its own browser. */
export async function watchApp(context: BrowserContext): Promise<void> {
  await context.addInitScript(installWatch);
  await context.addInitScript(keepPresses);
}

/**
 * Waits until the app has finished its work: there is no open request, read or write, and no timer that was set for
 * `longestTimer` milliseconds or less. Does not include the chat's socket and the real-time channel.
 */
export async function comesToRest(page: Page, longestTimer = 1000): Promise<void> {
  const end = Date.now() + 120_000;
  for (;;) {
    const work = await page.evaluate(async (longest) => {
      // Checks three times, because one piece of work may end just before the next one begins.
      for (let looks = 0; looks < 3; looks += 1) {
        await scheduler.postTask(() => undefined, { priority: 'background' });
        if (appWatch.work(longest).length > 0) break;
      }
      return appWatch.work(longest);
    }, longestTimer);
    if (work.length === 0) return;
    if (Date.now() > end) throw new Error(`The app does not come to rest:\n${work.join('\n')}`);
    await new Promise((resolve) => setTimeout(resolve, 25));
  }
}

/**
 * Keeps a notice that disappears by itself until `act` is done. Holds all timers of a second or more, including the
 * pause before a request is repeated.
 */
export async function withoutHurry<Result>(page: Page, act: () => Promise<Result>): Promise<Result> {
  await page.evaluate(() => appWatch.holdTimers(true));
  const result = await act();
  await page.evaluate(() => appWatch.holdTimers(false));
  return result;
}

/**
 * Runs in the page. Keeps a press on the element where it began, as on a phone. Otherwise a mouse click would be lost
 * when a moving list takes the button away before the release.
 */
function keepPresses(): void {
  const keep = ({ isTrusted, pointerId, target }: PointerEvent) => {
    if (isTrusted && target instanceof Element) target.setPointerCapture(pointerId);
  };
  addEventListener('pointerdown', keep, { capture: true });
}

/** Runs in the page. */
function installWatch(): void {
  const underWay = new Set<{ name: string }>();
  const timers = new Map<number, { wait: number; job: () => void; isDue: boolean }>();
  let areTimersHeld = false;

  const begin = (name: string) => {
    const work = { name };
    underWay.add(work);
    return () => void underWay.delete(work);
  };

  /** Calls `notice` with the result of each call of these methods. */
  function overhear<Owner extends object, Result>(
    owner: Owner,
    methods: string,
    notice: (result: Result, call: { method: string; self: Owner; args: unknown[] }) => void,
  ): void {
    for (const method of methods.split(' ')) {
      const original = Reflect.get(owner, method) as (...args: unknown[]) => Result;
      Reflect.set(owner, method, function (this: Owner, ...args: unknown[]) {
        const result = original.apply(this, args);
        notice(result, { method, self: this, args });
        return result;
      });
    }
  }

  const untilSettled = (result: Promise<unknown>, { method }: { method: string }) => {
    const end = begin(method);
    result.then(end, end);
  };
  const untilEvent = (name: string, target: EventTarget, ...events: string[]) => {
    const end = begin(name);
    for (const event of events) target.addEventListener(event, end);
  };

  function watchNetwork(): void {
    overhear(window, 'fetch', (answer: Promise<Response>, { args: [request] }) => {
      const url = request instanceof Request ? request.url : String(request);
      // The real-time client always has an open request.
      if (!url.includes('/v2/subscribe/')) untilSettled(answer, { method: url });
    });
    overhear(Response.prototype, 'text json arrayBuffer blob', untilSettled);
    overhear(XMLHttpRequest.prototype, 'send', (_, { self }) => untilEvent('request', self, 'loadend'));
    overhear(document.head, 'appendChild', (added) => {
      if (added instanceof HTMLScriptElement && added.src) untilEvent(added.src, added, 'load', 'error');
    });
  }

  function watchStorage(): void {
    overhear(IDBFactory.prototype, 'open', (open: IDBRequest) =>
      untilEvent('open', open, 'success', 'error'),
    );
    overhear(IDBDatabase.prototype, 'transaction', (transaction: IDBTransaction, { self }) =>
      untilEvent(self.name, transaction, 'complete', 'abort'),
    );
    overhear(SubtleCrypto.prototype, 'encrypt decrypt generateKey digest', untilSettled);
    overhear(Blob.prototype, 'text arrayBuffer', untilSettled);
    // SQLite runs in a worker, whose answers have the id of the question.
    overhear(Worker.prototype, 'postMessage', (_, { self, args }) => {
      const { id, type, isSync } = Object(args[0]);
      if (isSync !== false) return;
      const end = begin(`SQL: ${type}`);
      self.addEventListener('message', function onAnswer({ data }) {
        if (data.id !== id) return;
        self.removeEventListener('message', onAnswer);
        end();
      });
    });
  }

  function fire(id: number): void {
    const timer = timers.get(id);
    if (!timer) return;
    timer.isDue = true;
    if (areTimersHeld && timer.wait >= 1000) return;
    timers.delete(id);
    timer.job();
  }

  function watchTimers(isClockTaken: boolean): void {
    const start = window.setTimeout.bind(window);
    Reflect.set(window, 'setTimeout', (job: (...args: unknown[]) => void, wait = 0, ...args: unknown[]) => {
      // Timers of two minutes or more only run on a road that controls the clock. On a slow machine, the app would
      // remind the driver of his standstill.
      const id: number = start(() => fire(id), wait >= 120_000 && !isClockTaken ? 2 ** 30 : wait);
      timers.set(id, { wait, job: () => job(...args), isDue: false });
      return id;
    });
    overhear(window, 'clearTimeout clearInterval', (_, { args: [id] }) => timers.delete(Number(id)));
  }

  const realTimer = window.setTimeout;
  // Right before the app's scripts run, when a road has already replaced the clock. An empty page has no storage.
  document.addEventListener(
    'readystatechange',
    () => {
      if (!isSecureContext) return;
      watchNetwork();
      watchStorage();
      watchTimers(window.setTimeout !== realTimer);
    },
    { once: true },
  );

  const watch: AppWatch = {
    work: (longestTimer) => [
      ...[...underWay].map(({ name }) => name),
      ...[...timers.values()]
        .filter(({ wait, isDue }) => wait <= longestTimer && !isDue)
        .map(({ wait }) => `a timer of ${wait} ms`),
    ],
    holdTimers(areHeld) {
      areTimersHeld = areHeld;
      if (!areHeld) for (const [id, { isDue }] of [...timers]) if (isDue) fire(id);
    },
  };
  Object.assign(window, { appWatch: watch });
}
