import { expect, it, onTestFinished, vi } from 'vitest';
import { BFFClient } from '@/core/bff/BFFClient';
import { userTokenClaims } from '@/core/constants/userTokenClaims';
import { store } from '@/core/store/store';
import { setSlices } from '@/core/store/testing/setSlices';
import { sendTextMessage } from './sendTextMessage';

it('writes to all dispatchers, each message under its own id, and stops no workflow in a dead spot', async () => {
  vi.setSystemTime('2000-01-01T00:01:40.900Z');
  onTestFinished(() => void vi.useRealTimers());
  const sendMessage = vi.spyOn(BFFClient, 'sendMessage').mockRejectedValue('no network');
  await sendTextMessage('From no vehicle');
  const user = { sub: 'driver|1', [userTokenClaims.dovra]: { driverId: 1001 } };
  setSlices(store, { auth: { vehicle: { id: 12, code: 'T12' }, user } });
  await sendTextMessage('Arrived');
  await sendTextMessage('Gate closed');

  expect(sendMessage.mock.calls.map(([{ body }]) => JSON.parse(String(body)))).toEqual(
    ['Arrived', 'Gate closed'].map((txt, position) => ({
      vehicleId: '12',
      driverId: 1001,
      contactId: '0',
      remoteAssetId: 'string',
      textMessageUnixTime: 946_684_900,
      message: { title: 1001, txt, priority: 'true' },
      vehicleMessageId: 100 + position,
      attachments: null,
    })),
  );
});
