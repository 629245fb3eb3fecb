import { HttpClient } from '@/core/bff/HttpClient';
import type { HttpResponse } from '@/core/bff/HttpResponse';
import { passwordConstants } from '@/core/constants/passwordConstants';
import type { SignInError } from '../signInTypes';

/** The base address of an identity provider whose domain may be a bare host. */
export function providerAddress(domain: string): string {
  return /^https?:\/\//.test(domain) ? domain : `https://${domain}`;
}

const client = new HttpClient();

/** Milliseconds. Short, since the driver waits for most of these answers. */
const answerLimit = 30_000;

/** Posts to the identity provider. Rejects with a text when no answer came within the limit. */
export function askProvider(
  domain: string,
  route: string,
  body: object,
  timeLimit = answerLimit,
): Promise<HttpResponse> {
  const { contentType } = passwordConstants;
  return client.post(providerAddress(domain) + route, {
    headers: { Accept: contentType, 'Content-Type': contentType },
    body: JSON.stringify(body),
    timeLimit,
  });
}

/** The name of a failure to reach the identity provider. */
export const noAnswer = 'no_answer';

/**
 * A refusal of the identity provider: its code, its text and the status. `status` is absent when the provider itself
 * has not answered.
 */
export class ProviderError extends Error {
  constructor(
    override readonly name: string,
    message: string,
    readonly status?: number,
  ) {
    super(message);
  }
}

export function describeSignInError(error: unknown): SignInError {
  const { name, message } = error as Error;
  return { name, message, status: error instanceof ProviderError ? error.status : undefined };
}
