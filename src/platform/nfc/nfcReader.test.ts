import { expect, it, vi } from 'vitest';
import { nfcReader } from './nfcReader.ts';

const held = vi.hoisted(() => ['04A2F1', '04A2F1', '04B7C3']);

vi.mock('../device/platformKind', () => ({ platformKind: () => 'ios' }));
vi.mock('react-native-nfc-manager', () => {
  class UserCancel extends Error {}
  let id: string | undefined;
  const waitForTag = async () => {
    id = held.shift();
    if (!id) throw new UserCancel();
  };
  return {
    default: {
      requestTechnology: waitForTag,
      restartTechnologyRequestIOS: waitForTag,
      getTag: async () => ({ id }),
    },
    NfcError: { UserCancel },
    NfcTech: { Ndef: 'Ndef' },
  };
});

it('an iPhone gives the id of each tag once, until the driver closes its sheet', async () => {
  const ids: string[] = [];
  nfcReader.onTag((id) => ids.push(id));
  await nfcReader.registerTagEvent();
  expect(ids).toEqual(['04A2F1', '04B7C3']);
});
