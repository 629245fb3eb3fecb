import { beforeEach, expect, test, vi } from 'vitest';
import { userTokenClaims } from '@/core/constants/userTokenClaims';
import { BFFClient } from '../BFFClient';
import { bffActions } from './bffActions';
import { bffReducer, bffStartState } from './bffReducer';

const before = { ...bffStartState, connectionState: 'NO_BFF_CONNECTION', lastConnectionTime: 5 } as const;

beforeEach(() => BFFClient.initialize());

test.each([
  [
    { type: 'SET_CONNECTION_STATE', isConnected: false, payload: 7.5 },
    { connectionState: 'NO_NETWORK_CONNECTION', lastConnectionTime: 7.5 },
  ],
  [
    { type: 'SET_CONNECTION_STATE', isConnected: null, payload: 8 },
    { connectionState: 'NO_NETWORK_CONNECTION', lastConnectionTime: 8 },
  ],
  [
    { type: 'SET_CONNECTION_STATE', isConnected: true },
    { connectionState: 'IDLE', lastConnectionTime: undefined },
  ],
  [
    { type: 'SET_COMUNIT_CONNECTION_STATE', payload: { connectedState: false, timestamp: 9 } },
    { lastConnectionTime: 9 },
  ],
  [{ type: 'SET_COMUNIT_CONNECTION_STATE', payload: { connectedState: true, timestamp: 9 } }, {}],
  [bffActions.setConnectionState('IDLE'), { connectionState: 'IDLE' }],
  [bffActions.setHasMessagesInQueue(true), { hasMessagesInQueue: true }],
  [bffActions.setPendingUnlinkRequest('{}'), { pendingUnlinkRequest: '{}' }],
  [{ type: 'SOMETHING_ELSE' }, {}],
])('%j changes %j', (action, change) => {
  expect(bffReducer(before, action)).toEqual({ ...before, ...change });
});

test('the client is told of changes of the network, of a sign-in and of a sign-out', () => {
  const setUserId = vi.spyOn(BFFClient, 'setUserId').mockResolvedValue();
  bffReducer(before, { type: 'SET_CONNECTION_STATE', isConnected: false });
  expect(BFFClient.connectionState).toBe('NO_NETWORK_CONNECTION');

  const { dovra, quillon } = userTokenClaims;
  for (const user of [
    { sub: 'anna', [dovra]: { driverId: 12 }, [quillon]: 'b' },
    { sub: 'anna', [dovra]: {}, [quillon]: 'b' },
  ]) {
    bffReducer(before, { type: 'SET_TOKENS', payload: { user } });
  }
  bffReducer(before, { type: 'LOGOUT' });
  expect(setUserId.mock.calls).toEqual([[12, 'anna'], ['b', 'anna'], [undefined]]);
});
