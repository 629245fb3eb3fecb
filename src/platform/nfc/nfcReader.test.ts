import { beforeEach, expect, it, vi } from 'vitest';
import { nfcReader } from './nfcReader.ts';

const { held, sheet } = vi.hoisted(() => ({
  held: [] as string[],
  sheet: { isOpen: false, opened: 0, close: () => {} },
}));

vi.mock('../device/platformKind', () => ({ platformKind: () => 'ios' }));
// Like the package's Swift code: there is one sheet, and it takes a moment to close.
vi.mock('react-native-nfc-manager', () => {
  class UserCancel extends Error {}
  class Timeout extends Error {}
  let id: string | undefined;
  const waitForTag = async () => {
    id = held.shift();
    if (!id)
      await new Promise((_, reject) => Object.assign(sheet, { close: () => reject(new UserCancel()) }));
  };
  return {
    default: {
      async requestTechnology() {
        if (sheet.isOpen) throw new Error('Duplicated registration');
        Object.assign(sheet, { isOpen: true, opened: sheet.opened + 1 });
        await waitForTag();
      },
      restartTechnologyRequestIOS: waitForTag,
      getTag: async () => ({ id }),
      cancelTechnologyRequest: async () => closeSheet(),
    },
    NfcError: { UserCancel, Timeout },
    NfcTech: { Ndef: 'Ndef' },
  };
});
const closeSheet = () =>
  setTimeout(() => {
    sheet.isOpen = false;
    sheet.close();
  }, 200);

const read = (onTag: (id: string) => void = () => {}) =>
  nfcReader.readTags({
    invitation: 'Hold it there',
    onTag,
    onFailure: (error) => expect.fail(String(error)),
  });

beforeEach(() => {
  vi.useFakeTimers();
  sheet.opened = 0;
});

it('an iPhone gives the id of each tag once', async () => {
  held.push('04A2F1', '04A2F1', '04B7C3');
  const ids: string[] = [];
  const stop = read((id) => ids.push(id));
  await vi.advanceTimersByTimeAsync(0);
  expect(ids).toEqual(['04A2F1', '04B7C3']);
  stop();
  await vi.advanceTimersByTimeAsync(5000);
});

it('the next reading waits until the sheet of the one before is gone, and one that nobody wants any more opens none', async () => {
  const stopFirst = read();
  await vi.advanceTimersByTimeAsync(0);
  stopFirst();
  read()();
  const ids: string[] = [];
  read((id) => ids.push(id));
  held.push('04A2F1');
  await vi.advanceTimersByTimeAsync(5000);
  expect([ids, sheet.opened]).toEqual([['04A2F1'], 2]);
});
