import { expect, it, vi } from 'vitest';

const opened = vi.hoisted(() => ({ now: 0, most: 0 }));

vi.mock('expo-sqlite', () => ({}));
vi.mock('./expoConnection', () => ({
  expoConnection: async () => {
    opened.most = Math.max(opened.most, ++opened.now);
    await new Promise((resolve) => setTimeout(resolve, 1));
    opened.now -= 1;
    return {};
  },
}));

it('opens the files of a page one after the other', async () => {
  const folder = { keys: async function* () {}, getFileHandle: async () => ({}) };
  vi.stubGlobal('navigator', {
    locks: { request: async (_name: string, work: () => void) => work() },
    storage: { getDirectory: async () => ({ getDirectoryHandle: async () => folder }) },
  });
  const { openDatabase } = await import('./database.web');
  await Promise.all(['a.db', 'b.db', 'c.db'].map(openDatabase));
  expect(opened.most).toBe(1);
});
