import { configActions } from '@/core/configuration/state/configActions';
import { deviceActions } from '@/core/device/state/deviceActions';
import type { Environment } from '@/core/environments/environments';
import { environments } from '@/core/environments/environments';
import { store } from '@/core/store/store';
import { setNetworkState } from '@/platform/device/network.node';
import { startServices } from '~/services/startServices';
import { initAuth0 } from '../provider/initAuth0';
import { clearRefreshToken } from '../tokens/refreshToken';

export const post = (url: string, body: object) => fetch(url, { method: 'POST', body: JSON.stringify(body) });

/** Starts the services, and makes them the app's environment. */
export async function startSignInServices() {
  const services = await startServices();
  const [local] = environments;
  const here: Environment = JSON.parse(JSON.stringify(local).replaceAll(local.driverBFF, services.url));
  return {
    ...services,
    /** Resets the app to its state after the installation: online and signed out. */
    async startAnew(changes: Partial<Environment> = {}): Promise<void> {
      services.switches.reset();
      setNetworkState({ isConnected: true });
      store.dispatch({ type: 'CLEAR_STORAGE' });
      await clearRefreshToken();
      store.dispatch(deviceActions.setConnectionState(true));
      store.dispatch(configActions.setEnvironment({ ...here, ...changes }));
      await store.dispatch(initAuth0());
    },
    /** The requests to the identity provider, oldest first. */
    tokenRequests: () =>
      services.switches.arrived
        .filter(({ url }) => url === '/oauth/token')
        .map(({ body }) => body as Record<string, string>),
  };
}

export type SignInServices = Awaited<ReturnType<typeof startSignInServices>>;
