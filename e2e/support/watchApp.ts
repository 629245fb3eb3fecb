import type { BrowserContext, Page } from '@playwright/test';

// No road waits for a time: what is over within a second on one machine takes ten on another. A road asks instead what
// the app is still busy with, and keeps the app's own timers from overtaking it.

interface AppWatch {
  /** What is under way, and the timers that were set for no longer than that. */
  work(longestTimer: number): string[];
  holdTimers(areHeld: boolean): void;
}

declare const appWatch: AppWatch;
declare const scheduler: { postTask(task: () => void, options: object): Promise<void> };

/** Call it before the app is opened. The roads' `test` does so for its own browser. */
export async function watchApp(context: BrowserContext): Promise<void> {
  await context.addInitScript(installWatch);
  await context.addInitScript(keepPresses);
}

/**
 * Waits until the app has done all that it was about to do: no request, read or write is under way, and no timer runs
 * that was set for `longestTimer` milliseconds or less. Of the chat's socket and the real-time channel it knows nothing.
 */
export async function comesToRest(page: Page, longestTimer = 1000): Promise<void> {
  const end = Date.now() + 120_000;
  for (;;) {
    const work = await page.evaluate(async (longest) => {
      // One piece of work may end just before the next begins: each look comes after whatever is ready to run.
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
 * For a notice that goes by itself: it stays until the driver has done this, from the tap that brings it to his look
 * or his answer. Every timer of a second or more waits that long, the pause before another try of a request too.
 */
export async function withoutHurry<Result>(page: Page, act: () => Promise<Result>): Promise<Result> {
  await page.evaluate(() => appWatch.holdTimers(true));
  const result = await act();
  await page.evaluate(() => appWatch.holdTimers(false));
  return result;
}

/**
 * Runs in the page. A press stays with what it began on, as a finger's does on a phone. A mouse clicks nothing when a
 * list that is still settling takes the button away between down and up.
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

  /** Shows `notice` each call of those methods, and what it gave. */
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
      // The real-time client always waits for an answer.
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
    // SQLite runs in a worker, which answers each question with its id.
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
      // Minutes pass only on a road that has taken the clock: a slow one would be reminded of its standstill.
      const id: number = start(() => fire(id), wait >= 120_000 && !isClockTaken ? 2 ** 30 : wait);
      timers.set(id, { wait, job: () => job(...args), isDue: false });
      return id;
    });
    overhear(window, 'clearTimeout clearInterval', (_, { args: [id] }) => timers.delete(Number(id)));
  }

  const realTimer = window.setTimeout;
  // Just before the app's scripts run: by then a road has put in its own clock. An empty page has no storage.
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
