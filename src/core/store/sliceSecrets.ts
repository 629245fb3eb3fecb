import { isPlainRecord, type PlainRecord } from 'component-kit/utils/isPlainRecord';
import { savedSecrets } from '../logging/secretFields';

/** Secrets by the path of their field, such as "user.token". */
export type SliceSecrets = Record<string, unknown>;

/** The slice without its secrets, and the secrets that it held. */
export function takeSecrets(
  slice: string,
  fields: PlainRecord,
): { plain: PlainRecord; secrets?: SliceSecrets } {
  let secrets: SliceSecrets | undefined;
  let plain = fields;
  for (const path of secretPaths(slice)) {
    const value = path.reduce<unknown>((record, name) => (record as PlainRecord | undefined)?.[name], plain);
    if (!value) continue;
    secrets = { ...secrets, [path.join('.')]: value };
    plain = setField(plain, path, undefined);
  }
  return { plain, secrets };
}

export function putSecretsBack(slice: string, plain: PlainRecord, secrets: SliceSecrets): PlainRecord {
  return secretPaths(slice)
    .filter((path) => secrets[path.join('.')] !== undefined)
    .reduce((fields, path) => setField(fields, path, secrets[path.join('.')]), plain);
}

export function hasSecrets(slice: string): boolean {
  return secretPaths(slice).length > 0;
}

function secretPaths(slice: string): (readonly string[])[] {
  return savedSecrets.filter((secret) => secret.slice === slice).map(({ path }) => path);
}

function setField(record: unknown, [name, ...rest]: readonly string[], value: unknown): PlainRecord {
  const fields = isPlainRecord(record) ? record : {};
  if (name === undefined) return fields;
  return { ...fields, [name]: rest.length > 0 ? setField(fields[name], rest, value) : value };
}
