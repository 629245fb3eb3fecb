/*
 * Runs the query service against locally started services, and checks that its address stays fixed
 * while the token function can be set later.
 */
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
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
  // Set before the imports below, so that modules reading it while they load find it.
  vi.stubEnv('EXPO_PUBLIC_ENVIRONMENTS', JSON.stringify(environments));
  const { store } = await import('@/core/store/store');
  const { findEnvironment } = await import('@/core/environments/environments');
  const { bffApiService } = await import('./bffApiService');
  const { configActions } = await import('@/core/configuration/state/configActions');
  const choose = (name: string) => store.dispatch(configActions.setEnvironment(findEnvironment(name)));
  choose('Here');

  // This failed call already fixes the address to 'Here', but sends nothing because the token
  // comes first.
  await expect(bffApiService.get('/status')).rejects.toThrow('Not initialized');
  bffApiService.setTokenCallBack(async () => 'abc');
  await bffApiService.get('/status');
  choose('Elsewhere');
  await bffApiService.get('/status');
  // A request to the other environment would have arrived as '/elsewhere/status'.
  expect(services.switches.arrived.map(({ url }) => url)).toEqual(['/status', '/status']);
  vi.unstubAllEnvs();
});
