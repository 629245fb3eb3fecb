import { expect, it } from 'vitest';
import { dropForeignData } from './dropForeignData';

it.each([
  ['the phone that wrote it', { mark: 'a', secretMark: 'a', hasData: true }, ['data', 'token']],
  ['a phone that got a copy', { mark: 'a', secretMark: undefined, hasData: true }, []],
  ['a phone that had the app, too', { mark: 'a', secretMark: 'b', hasData: true }, []],
  ['a phone from which the app was deleted', { mark: undefined, secretMark: 'b', hasData: false }, []],
  [
    'a phone that knew no marks yet',
    { mark: undefined, secretMark: undefined, hasData: true },
    ['data', 'token'],
  ],
])('on %s a start keeps only its own data', async (_, { mark, secretMark, hasData }, left) => {
  const held = new Set(hasData ? ['data', 'token'] : ['token']);
  const secrets = new Map(secretMark === undefined ? [] : [['installation', secretMark]]);
  const installation = {
    readMark: async () => mark,
    async writeMark(next: string) {
      mark = next;
    },
    secrets: {
      getSecret: async (key: string) => secrets.get(key),
      setSecret: async (key: string, text: string) => void secrets.set(key, text),
      removeSecret: async (key: string) => void secrets.delete(key),
      async clearSecrets() {
        secrets.clear();
        held.delete('token');
      },
    },
    hasData: async () => held.has('data'),
    clearData: async () => void held.delete('data'),
    newMark: () => 'new',
  };
  await dropForeignData(installation);
  expect([...held]).toEqual(left);
  // At the next start the data belong to this installation, and nothing is deleted.
  held.add('data').add('token');
  await dropForeignData(installation);
  expect([...held].sort()).toEqual(['data', 'token']);
});
