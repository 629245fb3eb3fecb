import { vi } from 'vitest';

/** On a busy machine the second that is the default is over before anything has gone wrong. */
const timeout = 30_000;
const { waitFor } = vi;

vi.waitFor = (callback, options) =>
  waitFor(callback, typeof options === 'number' ? options : { timeout, ...options });

if ('document' in globalThis) {
  const { configure } = await import('@testing-library/react');
  configure({ asyncUtilTimeout: timeout });
}
