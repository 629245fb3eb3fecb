import type { HttpResponse } from '../bff/HttpResponse';
import { httpStatusCodes } from '../bff/httpConstants';
import type { Credentials } from './signInTypes';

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
