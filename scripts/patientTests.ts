import pageConsole from 'node:console';
import { setImmediate, setTimeout } from 'node:timers/promises';
import { afterEach, vi } from 'vitest';

/** The default of one second is too short for a busy machine. */
const timeout = 30_000;
const { waitFor } = vi;

vi.waitFor = (callback, options) =>
  waitFor(callback, typeof options === 'number' ? options : { timeout, ...options });

if ('document' in globalThis) {
  const { configure } = await import('@testing-library/react');
  configure({ asyncUtilTimeout: timeout });
  // The page uses the console from before Vitest replaced it.
  muteLostRequests(pageConsole);
}

/**
 * Hides failed requests, which the simulated page writes to its console like a browser. Tests cause many of them on
 * purpose, and a real error would be overlooked.
 */
function muteLostRequests(target: Console): void {
  const { error: write } = target;
  const expected = /ECONN|EPIPE|ENOTFOUND|^[A-Z]+ http\S+ \d{3} |Iframe page loading is disabled/;
  target.error = (...parts) => {
    const [reason] = parts;
    const text = reason instanceof Error ? `${'code' in reason && reason.code} ${reason.message}` : reason;
    if (!expected.test(String(text))) write.apply(target, parts);
  };
}

const underWay = new Set<Promise<unknown>>();
const { fetch } = globalThis;

globalThis.fetch = (...request) => {
  const answer = fetch(...request).finally(() => underWay.delete(answer));
  underWay.add(answer);
  return answer;
};

/** Waits for open requests, which would reach the services of the next test, except for answers that are held back. */
afterEach(async () => {
  while (underWay.size > 0) {
    const requests = [...underWay];
    await Promise.race([Promise.allSettled(requests), setTimeout(1000)]);
    if (requests.some((request) => underWay.has(request))) underWay.clear();
    await setImmediate();
  }
});
