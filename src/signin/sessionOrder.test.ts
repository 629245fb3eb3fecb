import { setTimeout as wait } from 'node:timers/promises';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { store } from '@/core/store/store';
import { login } from './login';
import { initAuth0 } from './provider/initAuth0';
import { logout } from './signout/logout';
import { post, type SignInServices, startSignInServices } from './testing/startSignInServices';
import { getAccessToken } from './tokens/getAccessToken';
import { clearRefreshToken, getRefreshToken, saveRefreshToken } from './tokens/refreshToken';

/** As on a phone, reading and writing take time, each time another one. */
vi.mock('@/platform/storage/secureStore', async () => {
  const store = await vi.importActual<typeof import('@/platform/storage/secureStore')>(
    '@/platform/storage/secureStore',
  );
  const slow =
    <Arguments extends unknown[], Result>(operation: (...given: Arguments) => Promise<Result>) =>
    async (...given: Arguments) => {
      await wait(Math.random() * 6);
      const result = await operation(...given);
      await wait(Math.random() * 6);
      return result;
    };
  return {
    getSecret: slow(store.getSecret),
    setSecret: slow(store.setSecret),
    removeSecret: slow(store.removeSecret),
  };
});

const drivers = [
  ['anna@corvanta.test', 'Trucks-2024'],
  ['ben@corvanta.test', 'Trailers-2024'],
  ['carla@corvanta.test', 'Tankers-2024'],
] as const;

let services: SignInServices;
beforeAll(async () => {
  services = await startSignInServices();
});
afterAll(() => services.stop());

it('in whatever order: who signed out stays out, who signed in stays in, and no token is used twice', async () => {
  for (let round = 0; round < 15; round += 1) {
    await services.startAnew();
    await post(`${services.url}/test/tokens`, { lifetime: -1 });
    const steps: string[] = [];
    const running: Promise<unknown>[] = [];
    let driver: string | undefined;
    for (let step = 0; step < 12; step += 1) {
      services.switches.answerNormally();
      services.switches.answerWith({ path: '/oauth/token', delay: Math.random() * 15 });
      const kind = Math.random();
      if (!driver || kind < 0.1) {
        const [name, password] = drivers[Math.floor(Math.random() * drivers.length)]!;
        if (driver) await store.dispatch(logout(true));
        await store.dispatch(login(name, password));
        driver = name;
        steps.push(`sign in ${name}`);
      } else if (kind < 0.2) {
        await store.dispatch(logout(true));
        driver = undefined;
        steps.push('sign out');
      } else if (kind < 0.8) {
        running.push(getAccessToken().catch(() => undefined));
        steps.push('request');
      } else {
        running.push(store.dispatch(initAuth0()));
        steps.push('start');
      }
      if (Math.random() < 0.7) await wait(Math.random() * 12);
    }
    await Promise.all(running);
    await wait(60);
    const { auth } = store.getState();
    const used = services.tokenRequests().flatMap(({ refresh_token: token }) => token ?? []);
    expect(new Set(used).size, `${steps} | ${used}`).toBe(used.length);
    expect(auth.user?.email, `${steps}`).toBe(driver);
    expect(auth.loggedInState, `${steps}`).toBe(driver ? 'log_in_success' : 'logged_out');
    expect(!!(await getRefreshToken()), `${steps}`).toBe(!!driver);
  }
});

it('removes a refresh token that is still being written', async () => {
  for (let round = 0; round < 10; round += 1) {
    const written = saveRefreshToken('rt');
    await clearRefreshToken();
    await written;
    expect(await getRefreshToken()).toBeUndefined();
  }
});
