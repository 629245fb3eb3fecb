import { QueryClient } from '@tanstack/react-query';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { bffTimes } from '@/core/bff/bffTimes';
import type { RootState } from '@/core/store/storeTypes';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { type RunningServices, startServices } from '~/services/startServices';
import { ApiService } from './bffApiService';
import { persistQueries } from './persistQueries';

describe('ApiService', () => {
  let services: RunningServices;
  beforeEach(async () => {
    services = await startServices();
  });
  afterEach(() => services.stop());

  function makeService(language: string, getAccessToken = async () => 'abc'): ApiService {
    const state = { language: { language } } as RootState;
    return new ApiService({ baseUrl: services.url, getAccessToken, store: { getState: () => state } });
  }

  it('asks with the token and the language, English when there is none', async () => {
    services.switches.answerWith({ path: '/v3', status: 200, body: [{ id: 1 }] });
    expect(await makeService('').get('/v3/activity-definitions')).toEqual([{ id: 1 }]);
    await makeService('nl').get('/v3/activity-definitions');
    expect(services.switches.arrived.map(({ headers }) => headers)).toMatchObject([
      { authorization: 'Bearer abc', 'accept-language': 'en', 'content-type': 'application/json' },
      { 'accept-language': 'nl' },
    ]);
  });

  it('rejects with the status, and with the failure of the token getter', async () => {
    await expect(makeService('en').get('/v3/nowhere')).rejects.toBe(
      'Status code: 404, Status text: Not Found',
    );
    const offline = async () => Promise.reject(new Error('No network'));
    await expect(makeService('en', offline).get('/status')).rejects.toThrow('No network');
    expect(services.switches.arrived).toHaveLength(1);
  });

  it('gives up a request that nobody answers, so that the screen can ask again', async () => {
    vi.spyOn(globalThis, 'fetch').mockImplementation((_url, options) => {
      const { promise, reject } = Promise.withResolvers<Response>();
      options?.signal?.addEventListener('abort', () => reject(new Error('aborted')));
      return promise;
    });
    vi.useFakeTimers();
    const refused = expect(makeService('en').get('/status')).rejects.toThrow('No answer within');
    await vi.advanceTimersByTimeAsync(bffTimes.answerLimit);
    await refused;
    vi.useRealTimers();
  });
});

describe('the cache of queries', () => {
  const key = ['activityDefinitionsV3'];
  let stops: (() => void)[] = [];

  beforeEach(async () => {
    vi.useFakeTimers();
    await keyValueStore.clear();
  });
  afterEach(() => {
    for (const stop of stops) stop();
    stops = [];
    vi.useRealTimers();
  });

  async function startApp(): Promise<QueryClient> {
    const client = new QueryClient();
    stops.push(await persistQueries(client));
    return client;
  }

  it('is there again after a restart, also weeks later', async () => {
    const first = await startApp();
    first.setQueryData(key, ['Driving']);
    await vi.advanceTimersByTimeAsync(2000);
    const days = 86_400_000;
    vi.setSystemTime(Date.now() + 14 * days);
    const second = await startApp();
    expect(second.getQueryData(key)).toEqual(['Driving']);
    // The app stays open, but no screen uses the cached answer.
    await vi.advanceTimersByTimeAsync(2 * days);
    expect(second.getQueryData(key)).toEqual(['Driving']);
    vi.setSystemTime(Date.now() + 30 * days);
    expect((await startApp()).getQueryData(key)).toBeUndefined();
  });

  it('stays empty after a sign-out, also when the app is closed at once', async () => {
    const first = await startApp();
    first.setQueryData(key, ['Driving']);
    await vi.advanceTimersByTimeAsync(2000);
    first.clear();
    await vi.advanceTimersByTimeAsync(0);
    expect((await startApp()).getQueryData(key)).toBeUndefined();
  });

  it('starts empty when what was saved cannot be read', async () => {
    await keyValueStore.setItem('queries', '{"savedAt": 17');
    const client = await startApp();
    client.setQueryData(key, ['Driving']);
    await vi.advanceTimersByTimeAsync(2000);
    expect((await startApp()).getQueryData(key)).toEqual(['Driving']);
  });
});
