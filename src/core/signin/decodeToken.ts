import { base64ToText } from '../../platform/base64';
import type { Claims } from './signInTypes';

/** What a token says. The services that get it check whether it is genuine. */
export function decodeToken(token: string | undefined): Claims {
  const part = token?.split('.')[1];
  if (!part) throw new Error('The token holds no claims');
  const base64 = part.replace(/-/g, '+').replace(/_/g, '/');
  return JSON.parse(base64ToText(base64.padEnd(Math.ceil(base64.length / 4) * 4, '=')));
}
