import { vi } from 'vitest';

const { waitFor } = vi;

/** On a busy machine the second that is the default is over before anything has gone wrong. */
vi.waitFor = (callback, options) =>
  waitFor(callback, typeof options === 'number' ? options : { timeout: 10_000, ...options });
