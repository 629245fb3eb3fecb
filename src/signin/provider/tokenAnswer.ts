import { type HttpResponse, httpStatusCodes } from '@/core/bff/HttpResponse';
import { base64ToText } from '@/platform/files/base64';
import type { Claims, Credentials } from '../signInTypes';

/** What the identity provider says when it refuses. */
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

export function refusalOf({ json }: HttpResponse): ProviderRefusal {
  return (json ?? {}) as ProviderRefusal;
}

function toCamelCase(name: string): string {
  return name.replace(/_(\w)/g, (_, letter: string) => letter.toUpperCase());
}

/** What a token says. The services that get it check whether it is genuine. */
export function decodeToken(token: string | undefined): Claims {
  const part = token?.split('.')[1];
  if (!part) throw new Error('The token holds no claims');
  const base64 = part.replace(/-/g, '+').replace(/_/g, '/');
  return JSON.parse(base64ToText(base64.padEnd(Math.ceil(base64.length / 4) * 4, '=')));
}
