import type { PlainRecord } from 'component-kit/utils/isPlainRecord';
import { savedSecrets } from '@/core/logging/maskSecrets';
import { getField, setField } from './fieldPath';

/** Secrets by slice and path, such as "conversations.user.token". */
export type SliceSecrets = ReadonlyMap<string, unknown>;

const nameOf = ({ slice, path }: (typeof savedSecrets)[number]) => [slice, ...path].join('.');

/** The names of all secrets that the slice can hold. */
export function secretNames(slice: string): string[] {
  return secretsOf(slice).map(nameOf);
}

/** The slice without its secrets, and the secrets that it held. */
export function takeSecrets(
  slice: string,
  fields: PlainRecord,
): { plain: PlainRecord; secrets: SliceSecrets } {
  const secrets = new Map<string, unknown>();
  let plain = fields;
  for (const secret of secretsOf(slice)) {
    const value = getField(plain, secret.path);
    if (!value) continue;
    secrets.set(nameOf(secret), value);
    plain = setField(plain, secret.path, undefined);
  }
  return { plain, secrets };
}

export function putSecretsBack(slice: string, plain: PlainRecord, secrets: SliceSecrets): PlainRecord {
  return secretsOf(slice)
    .filter((secret) => secrets.has(nameOf(secret)))
    .reduce((fields, secret) => setField(fields, secret.path, secrets.get(nameOf(secret))), plain);
}

function secretsOf(slice: string): typeof savedSecrets {
  return savedSecrets.filter((secret) => secret.slice === slice);
}
