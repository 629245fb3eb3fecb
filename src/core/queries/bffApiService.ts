import { bffTimes } from '@/core/bff/bffTimes';
import { fetchAnswer } from '@/core/bff/fetchAnswer';
import { httpActions } from '@/core/bff/HttpResponse';
import { findEnvironment } from '@/core/environments/environments';
import { logger } from '@/core/logging/logger';
import { defaultLanguage } from '@/core/startup/i18n';
import { store } from '@/core/store/store';
import type { AppStore } from '@/core/store/storeTypes';

export interface ApiServiceOptions {
  baseUrl: string;
  getAccessToken: () => Promise<string>;
  store: Pick<AppStore, 'getState'>;
}

/** Reads data for the query cache. Sends each request only once. */
export class ApiService {
  private readonly baseUrl: string;
  private readonly getAccessToken: () => Promise<string>;
  private readonly store: Pick<AppStore, 'getState'>;

  constructor({ baseUrl, getAccessToken, store }: ApiServiceOptions) {
    this.baseUrl = baseUrl;
    this.getAccessToken = getAccessToken;
    this.store = store;
  }

  /** The parsed body of a successful answer; any other status rejects with a text. */
  async get<Body>(path: string): Promise<Body> {
    const language = this.store.getState().language.language || defaultLanguage;
    const token = await this.getAccessToken();
    const url = this.baseUrl + path;
    logger.info('ApiService|get', 'Sending request to: ', url);
    const { response, text } = await fetchAnswer(url, {
      method: httpActions.get,
      headers: {
        Authorization: `Bearer ${token}`,
        'Content-Type': 'application/json',
        'accept-language': language,
      },
      timeLimit: bffTimes.answerLimit,
    });
    if (!response.ok) {
      const failure = `Status code: ${response.status}, Status text: ${response.statusText}`;
      logger.error('ApiService|get', failure);
      throw failure;
    }
    return JSON.parse(text);
  }
}

let service: ApiService | undefined;
let tokenCallBack: () => Promise<string> = () => Promise.reject(new Error('Not initialized'));

function getService(): ApiService {
  if (service) return service;
  service = new ApiService({
    baseUrl: findEnvironment(store.getState().config.environment?.name).driverBFF,
    getAccessToken: () => tokenCallBack(),
    store,
  });
  return service;
}

/** The driver BFF for queries. It keeps the environment of its first use until the app is closed. */
export const bffApiService = {
  /** Sets the function that gets access tokens, the same as for the BFF client. */
  setTokenCallBack(callBack: () => Promise<string>): void {
    tokenCallBack = callBack;
  },

  async get<Body>(path: string): Promise<Body> {
    return getService().get(path);
  },
};
