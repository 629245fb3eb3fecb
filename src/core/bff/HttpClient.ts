import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { toLogText } from '@/core/logging/maskSecrets';
import { outlineOf } from '@/core/logging/outlineOf';
import { failureText } from '@/core/utils/failures';
import { type Answer, type FetchOptions, fetchAnswer } from './fetchAnswer';
import { type AnswerForm, HttpResponse, httpActions } from './HttpResponse';

/**
 * Decides after every attempt whether the request is repeated. Attempts count from 0, and `failure` is a failure of the
 * network.
 */
export interface RetryRule {
  retryOn(attempt: number, failure: unknown, response: Response | undefined): boolean;
  /** Milliseconds to wait before the next attempt. */
  retryDelay(attempt: number, failure: unknown, response: Response | undefined): number;
}

export interface RequestOptions extends FetchOptions, Partial<RetryRule> {
  /** Asked when the wait before another attempt is over. If true, there is none, and the last answer is final. */
  isGivenUp?: () => boolean;
  /** For the log only. */
  route?: string;
  /** Keeps the request out of the log. */
  isRoutine?: boolean;
}

/** Makes one HTTP request and turns its answer into an `HttpResponse`. Rejects with the text of a network failure. */
export class HttpClient {
  async call(url: string, options: RequestOptions = {}, extraData?: unknown): Promise<HttpResponse> {
    const { body: _body, isRoutine, ...shownOptions } = options;
    const log = (text: string, details: object) => {
      if (!isRoutine) logger.info(LogFeatures.COMMUNICATION, text, toLogText(details), outlineOf(extraData));
    };
    log('client | call | options: ', { options: shownOptions });
    let answer: Answer;
    try {
      answer = await attemptUntilFinal(url, options);
    } catch (failure) {
      return Promise.reject(failureText(failure));
    }
    const { response, text } = answer;
    const res = { status: response.status, url: response.url, headers: headersOf(response) };
    log('client | call | response: ', { res });
    const json = parseBody(text);
    return new HttpResponse(response.status, json, formOf(text, json, isFromElsewhere(url, response)));
  }

  get(url: string, options?: RequestOptions, extraData?: unknown): Promise<HttpResponse> {
    return this.call(url, { ...options, method: httpActions.get }, extraData);
  }

  post(url: string, options?: RequestOptions, extraData?: unknown): Promise<HttpResponse> {
    return this.call(url, { ...options, method: httpActions.post }, extraData);
  }

  delete(url: string, options?: RequestOptions, extraData?: unknown): Promise<HttpResponse> {
    return this.call(url, { ...options, method: httpActions.delete }, extraData);
  }

  patch(url: string, options?: RequestOptions, extraData?: unknown): Promise<HttpResponse> {
    return this.call(url, { ...options, method: httpActions.patch }, extraData);
  }

  put(url: string, options?: RequestOptions, extraData?: unknown): Promise<HttpResponse> {
    return this.call(url, { ...options, method: httpActions.put }, extraData);
  }
}

async function attemptUntilFinal(url: string, options: RequestOptions): Promise<Answer> {
  for (let attempt = 0; ; attempt += 1) {
    let answer: Answer | undefined;
    let failure: unknown;
    try {
      answer = await fetchAnswer(url, options);
    } catch (error) {
      failure = error;
    }
    const mustRetry = options.retryOn?.(attempt, failure, answer?.response);
    if (mustRetry) {
      const delay = options.retryDelay?.(attempt, failure, answer?.response) ?? 0;
      await new Promise((resolve) => setTimeout(resolve, delay));
    }
    if (mustRetry && !options.isGivenUp?.()) continue;
    if (answer) return answer;
    throw failure;
  }
}

function headersOf(response: Response): Record<string, string> {
  const headers: Record<string, string> = {};
  response.headers.forEach((value, name) => {
    headers[name] = value;
  });
  return headers;
}

/**
 * Whether another server has answered: a guest network redirects each request to its own sign-in page. Phones do not
 * report the redirection, so the address of the answer is compared too.
 */
function isFromElsewhere(asked: string, { redirected, url }: Response): boolean {
  const host = hostOf(url);
  return redirected || (host !== undefined && host !== hostOf(asked));
}

const hostOf = (address: string) => /^https?:\/\/([^/?#:]+)/i.exec(address)?.[1]?.toLowerCase();

function formOf(text: string, json: unknown, isFromOther: boolean): AnswerForm {
  if (isFromOther || /^\s*</.test(text)) return 'page';
  if (!text.trim()) return 'empty';
  return json === undefined ? 'unreadable' : 'json';
}

function parseBody(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
