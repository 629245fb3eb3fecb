import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import type { AppStore } from '@/core/store/storeTypes';
import { type RunningServices, startServices } from '~/services/startServices';

let services: RunningServices;

beforeAll(async () => {
  services = await startServices();
});
afterAll(() => services.stop());

it('asks the environment that was chosen when it was first used', async () => {
  const environments = [
    { name: 'Elsewhere', driverBFF: `${services.url}/elsewhere` },
    { name: 'Here', driverBFF: `${services.url}` },
  ];
  vi.stubEnv('EXPO_PUBLIC_ENVIRONMENTS', JSON.stringify(environments));
  const { bindStore } = await import('@/core/store/boundStore');
  const { bffApiService } = await import('./bffApiService');
  let name = 'Here';
  const getState = () => ({ language: { language: 'en' }, config: { environment: { name } } });
  bindStore({ getState } as unknown as AppStore);

  await expect(bffApiService.get('/status')).rejects.toThrow('Not initialized');
  bffApiService.setTokenCallBack(async () => 'abc');
  await bffApiService.get('/status');
  name = 'Elsewhere';
  await bffApiService.get('/status');
  expect(services.switches.arrived.map(({ url }) => url)).toEqual(['/status', '/status']);
  vi.unstubAllEnvs();
});
