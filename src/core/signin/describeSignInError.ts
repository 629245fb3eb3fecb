import { ProviderError } from './ProviderError';
import type { SignInError } from './signInTypes';

export function describeSignInError(error: unknown): SignInError {
  const { name, message } = error as Error;
  return { name, message, status: error instanceof ProviderError ? error.status : undefined };
}
