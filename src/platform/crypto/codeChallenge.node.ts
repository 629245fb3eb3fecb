import { createHash } from 'node:crypto';

export const toCodeChallenge = async (verifier: string): Promise<string> =>
  createHash('sha256').update(verifier).digest('base64url');
