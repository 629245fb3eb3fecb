import { expect, it } from 'vitest';
import { longTexts } from './longTexts';

/** Like a phone's key store: short values, plain names, and any write can fail. */
function phoneStore() {
  const items = new Map<string, string>();
  const phone = { items, writesLeft: Number.POSITIVE_INFINITY };
  const texts = longTexts({
    getItem: async (name) => items.get(name) ?? null,
    async setItem(name, text) {
      if (!/^[\w.-]+$/.test(name) || text.length > 2048) throw new Error('refused');
      if (phone.writesLeft-- <= 0) throw new Error('the app was ended');
      items.set(name, text);
    },
    async deleteItem(name) {
      items.delete(name);
    },
  });
  return Object.assign(phone, texts);
}

it('keeps long texts under any key, and leaves nothing behind', async () => {
  const { items, getSecret, setSecret, removeSecret } = phoneStore();
  const long = 'žeton 🚚 '.repeat(1000);
  await setSecret('auth/token', long);
  await setSecret('empty', '');
  expect([await getSecret('auth/token'), await getSecret('empty'), await getSecret('none')]).toEqual([
    long,
    '',
    undefined,
  ]);
  await setSecret('auth/token', 'short');
  expect(await getSecret('auth/token')).toBe('short');
  await removeSecret('auth/token');
  await removeSecret('empty');
  expect([...items.keys()]).toEqual(['all.names']);
});

it('clears also what an earlier installation has left', async () => {
  const { items, setSecret } = phoneStore();
  await setSecret('auth/token', 'a'.repeat(5000));
  await setSecret('chat', 'b');
  const next = phoneStore();
  for (const [name, text] of items) next.items.set(name, text);
  await next.clearSecrets();
  expect([...next.items.keys()]).toEqual(['all.names']);
});

it('keeps the old text whole when a write breaks off', async () => {
  const phone = phoneStore();
  await phone.setSecret('token', 'a'.repeat(5000));
  for (const writes of [0, 1, 2, 3]) {
    phone.writesLeft = writes;
    await expect(phone.setSecret('token', 'b'.repeat(5000))).rejects.toThrow('ended');
    expect(await phone.getSecret('token')).toBe('a'.repeat(5000));
  }
});
