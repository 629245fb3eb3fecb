/*
 * Tests the detector with a store in memory and with one that rejects each call.
 */
import { expect, it } from 'vitest';
import { languageDetector } from './languageDetector';

/**
 * The entries outlive a detector, so several detectors on one store act like successive runs of
 * the app.
 */
function memoryStore() {
  const entries = new Map<string, string>();
  return {
    getItem: async (key: string) => entries.get(key),
    setItem: async (key: string, value: string) => entries.set(key, value),
  };
}

it('remembers the language in use, and starts with the fallback', async () => {
  const store = memoryStore();
  expect(await languageDetector('nl', store).detect()).toBe('nl');
  await languageDetector('nl', store).cacheUserLanguage('fr');
  expect(await languageDetector('nl', store).detect()).toBe('fr');
});

it('lives with a store that fails', async () => {
  const fail = () => Promise.reject(new Error('full'));
  const detector = languageDetector('nl', { getItem: fail, setItem: fail });
  // A rejection here would fail the test, so the line itself checks that the failure is swallowed.
  await detector.cacheUserLanguage('fr');
  expect(await detector.detect()).toBe('nl');
});
