/*
 * Sends GET requests with an access token and the driver's language, and turns the answers into
 * parsed data or a rejection. Address, token function and store come in through the constructor,
 * and the store is only read.
 */
import { bffTimes } from '../bff/bffTimes';
import { fetchAnswer } from '../bff/fetchAnswer';
import { httpActions } from '../bff/httpConstants';
import { logger } from '../logging/logger';
import { defaultLanguage } from '../startup/defaultLanguage';
import type { AppStore } from '../store/AppStore';

export interface ApiServiceOptions {
  baseUrl: string;
  getAccessToken: () => Promise<string>;
  store: Pick<AppStore, 'getState'>;
}

/** Reads data for the query cache. It asks once and repeats nothing. */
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
    // Read for each request, so a changed language counts from the next one on; an empty one falls
    // back to the default.
    const language = this.store.getState().language.language || defaultLanguage;
    // If no token can be had, the call rejects here and nothing is sent.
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
    // `Body` is the caller's claim and is not checked; text that is not JSON rejects.
    return JSON.parse(text);
  }
}
