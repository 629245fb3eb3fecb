import { uncached } from '@/platform/storage/uncached';
import type { HttpAction } from './HttpResponse';

export interface FetchOptions {
  method?: HttpAction;
  headers?: Record<string, string>;
  body?: string;
  /** Sends cookies to another service along with the request. */
  credentials?: 'include';
  /** Milliseconds after which a request without an answer counts as a network failure. */
  timeLimit?: number;
}

export interface Answer {
  response: Response;
  text: string;
}

/** An answer that breaks off counts as a network failure, since its rest is unknown. */
export async function fetchAnswer(
  url: string,
  { method, headers, body, credentials, timeLimit }: FetchOptions,
): Promise<Answer> {
  const abort = new AbortController();
  const timer = timeLimit === undefined ? undefined : setTimeout(() => abort.abort(), timeLimit);
  try {
    const response = await fetch(url, {
      ...uncached,
      method,
      headers: { ...uncached.headers, ...headers },
      body,
      credentials,
      signal: abort.signal,
    });
    return { response, text: await response.text() };
  } catch (error) {
    throw abort.signal.aborted ? new Error(`No answer within ${timeLimit} ms`) : error;
  } finally {
    clearTimeout(timer);
  }
}
