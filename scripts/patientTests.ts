import pageConsole from 'node:console';
import { setImmediate, setTimeout } from 'node:timers/promises';
import { afterEach, vi } from 'vitest';

/** On a busy machine the second that is the default is over before anything has gone wrong. */
const timeout = 30_000;
const { waitFor } = vi;

vi.waitFor = (callback, options) =>
  waitFor(callback, typeof options === 'number' ? options : { timeout, ...options });

if ('document' in globalThis) {
  const { configure } = await import('@testing-library/react');
  configure({ asyncUtilTimeout: timeout });
  // The page was made before Vitest put its own console in place of this one.
  muteLostRequests(pageConsole);
}

/**
 * Like a browser, the played page writes each request that fails to its console. Tests let requests fail all the time,
 * and a real fault would drown among these.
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

/** What a test leaves on its way would reach the services of the next. An answer that it holds back never comes. */
afterEach(async () => {
  while (underWay.size > 0) {
    const requests = [...underWay];
    await Promise.race([Promise.allSettled(requests), setTimeout(1000)]);
    if (requests.some((request) => underWay.has(request))) underWay.clear();
    await setImmediate();
  }
});
