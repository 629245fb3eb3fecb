import { findEnvironment } from '../environments/environments';
import { boundStore } from '../store/boundStore';
import { ApiService } from './ApiService';

let service: ApiService | undefined;
let tokenCallBack: () => Promise<string> = () => Promise.reject(new Error('Not initialized'));

function getService(): ApiService {
  if (service) return service;
  const store = boundStore();
  if (!store) throw new Error('The state store is not there yet');
  service = new ApiService({
    baseUrl: findEnvironment(store.getState().config.environment?.name).driverBFF,
    getAccessToken: () => tokenCallBack(),
    store,
  });
  return service;
}

/** The driver BFF for queries. It keeps the environment of its first use until the app is closed. */
export const bffApiService = {
  /** Where access tokens come from; the root component gives it the same getter as the BFF client. */
  setTokenCallBack(callBack: () => Promise<string>): void {
    tokenCallBack = callBack;
  },

  async get<Body>(path: string): Promise<Body> {
    return getService().get(path);
  },
};
