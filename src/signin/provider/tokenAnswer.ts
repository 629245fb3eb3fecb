import { type HttpResponse, httpStatusCodes } from '@/core/bff/HttpResponse';
import { base64ToText } from '@/platform/files/base64';
import { withoutNulls } from '../driverAccess';
import type { Claims, Credentials } from '../signInTypes';

/** The body of a refusal by the identity provider. */
export interface ProviderRefusal {
  error?: string;
  error_description?: string;
}

/** The tokens of an answer, or nothing when it holds none. */
export function tokensOf({ statusCode, json }: HttpResponse): Credentials | undefined {
  if (statusCode !== httpStatusCodes.success) return undefined;
  const fields = Object.entries((json ?? {}) as object).map(([name, value]) => [toCamelCase(name), value]);
  const tokens: Partial<Credentials> = Object.fromEntries(fields);
  return tokens.accessToken ? (tokens as Credentials) : undefined;
}

const refusingStatuses: readonly number[] = [400, 401, 403, 429];
const busyErrors: readonly unknown[] = ['too_many_requests', 'temporarily_unavailable', 'slow_down'];
export const providerTimeOut = 'Request to Webtask exceeded allowed execution time';

/**
 * Whether the identity provider itself refuses, which it does with a code such as "invalid_grant". Any other answer
 * without tokens, from a busy provider or a gateway, is no refusal.
 */
export function isRefusal(response: HttpResponse): boolean {
  const { error, error_description } = refusalOf(response);
  const isCode = typeof error === 'string' && /^[a-z]+(_[a-z]+)*$/.test(error);
  const isBusy = busyErrors.includes(error) || error_description === providerTimeOut;
  return refusingStatuses.includes(response.statusCode) && isCode && !isBusy;
}

export function refusalOf({ json }: HttpResponse): ProviderRefusal {
  return (json ?? {}) as ProviderRefusal;
}

function toCamelCase(name: string): string {
  return name.replace(/_(\w)/g, (_, letter: string) => letter.toUpperCase());
}

/** The claims of a token, unverified: the services that get the token check whether it is genuine. */
export function decodeToken(token: string | undefined): Claims {
  const part = token?.split('.')[1];
  if (!part) throw new Error('The token holds no claims');
  const base64 = part.replace(/-/g, '+').replace(/_/g, '/');
  return withoutNulls(JSON.parse(base64ToText(base64.padEnd(Math.ceil(base64.length / 4) * 4, '='))));
}
