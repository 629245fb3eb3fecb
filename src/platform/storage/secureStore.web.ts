import { browserStores } from './browserStores';

interface Sealed {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

const inTransaction = browserStores('corvanta-secrets', ['keys', 'secrets']);
let knownKey: Promise<CryptoKey> | undefined;

/** The key cannot be exported: a page can use it, but not read it. */
function sealingKey(): Promise<CryptoKey> {
  knownKey ??= readOrMakeKey().catch((error) => {
    knownKey = undefined;
    throw error;
  });
  return knownKey;
}

async function readOrMakeKey(): Promise<CryptoKey> {
  const stored = await inTransaction<CryptoKey | undefined>('readonly', ({ keys }) => keys.get('key'));
  if (stored) return stored;
  const made = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
    'encrypt',
    'decrypt',
  ]);
  await inTransaction('readwrite', ({ keys }) => keys.put(made, 'key'));
  return made;
}

export async function getSecret(key: string): Promise<string | undefined> {
  const sealed = await inTransaction<Sealed | undefined>('readonly', ({ secrets }) => secrets.get(key));
  if (!sealed) return undefined;
  const data = await crypto.subtle.decrypt(
    { name: 'AES-GCM', iv: sealed.iv },
    await sealingKey(),
    sealed.data,
  );
  return new TextDecoder().decode(data);
}

export async function setSecret(key: string, text: string): Promise<void> {
  const iv = crypto.getRandomValues(new Uint8Array(12));
  const plain = new TextEncoder().encode(text);
  const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await sealingKey(), plain);
  await inTransaction('readwrite', ({ secrets }) => secrets.put({ iv, data } satisfies Sealed, key));
}

export function clearSecrets(): Promise<void> {
  return inTransaction('readwrite', ({ secrets }) => secrets.clear());
}

export function removeSecret(key: string): Promise<void> {
  return inTransaction('readwrite', ({ secrets }) => secrets.delete(key));
}
