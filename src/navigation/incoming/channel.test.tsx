import { act, cleanup, render } from '@testing-library/react';
import { Provider } from 'react-redux';
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { BFFClient } from '@/core/bff/BFFClient';
import { bffTimes } from '@/core/bff/bffTimes';
import { trackingConstants } from '@/core/constants/trackingConstants';
import { userTokenClaims } from '@/core/constants/userTokenClaims';
import { environments } from '@/core/environments/environments';
import { logger } from '@/core/logging/logger';
import { toLogText } from '@/core/logging/maskSecrets';
import { ChannelController, channelTimes } from '@/core/realtime/channel/ChannelController';
import { PushAccessReceiver } from '@/core/realtime/channel/PushAccessReceiver';
import { pubnubMessageTypes, withSecurityToken } from '@/core/realtime/channel/pubnubSender';
import { pubnubActions } from '@/core/realtime/state/pubnubActions';
import { pubnubActionThunks } from '@/core/realtime/state/pubnubActionThunks';
import { pubnubStartState } from '@/core/realtime/state/pubnubReducer';
import { stateRestored } from '@/core/store/rootReducer';
import { store } from '@/core/store/store';
import { setSlices } from '@/core/store/testing/setSlices';
import { playDuties } from '@/core/testing/playDuties';
import { setNetworkState } from '@/platform/device/network.node';
import { auth0ActionTypes } from '@/signin/state/authActions';
import { type RunningServices, startServices } from '~/services/startServices';
import type { AnswerRule } from '~/services/TestSwitches';
import { PubnubChannelSubscriber } from './PubnubChannelSubscriber';

const heard: unknown[] = [];
playDuties({ routeChannelMessage: ({ Message }) => void heard.push(Message) });

let services: RunningServices;
let logged: string[];

beforeAll(async () => {
  await vi.waitFor(() => expect(store.getState()._persist.rehydrated).toBe(true));
  // Browsers give the names of headers in lower case, and the client relies on that.
  const { forEach } = Headers.prototype;
  Headers.prototype.forEach = function (visit) {
    forEach.call(this, (value, name, headers) => visit(value, name.toLowerCase(), headers));
  };
  Object.assign(channelTimes, { firstWait: 5, longestWait: 40 });
  setSlices(store, { auth: { user: { [userTokenClaims.dovra]: { driverId: 1001 } } } });
  BFFClient.addMessageTypeToBeQueued(pubnubMessageTypes.authenticateVehicle);
  BFFClient.addMessageTypeToBeQueued(pubnubMessageTypes.subscribeFeature);
  BFFClient.completeBodiesOf(pubnubMessageTypes.subscribeFeature, withSecurityToken);
  BFFClient.addResponseReceiver(new PushAccessReceiver());
  BFFClient.setTokenCallBack(async () => 'abc');
  BFFClient.addStore(store);
  await BFFClient.initQueueDb();
});

beforeEach(async () => {
  Object.assign(bffTimes, { retryWait: 1, nextTryAfter: 30_000, nextTryOfFailed: 300_000 });
  services = await startServices();
  Object.assign(environments[0], { driverBFF: services.url, realTimeService: services.url });
  unlink();
  setSlices(store, { auth: { loggedInState: 'log_in_success' } });
  store.dispatch({ type: stateRestored, payload: { pubnub: pubnubStartState } });
  heard.length = 0;
  logged = [];
  for (const level of ['debug', 'info', 'warn', 'error'] as const) {
    vi.spyOn(logger, level).mockImplementation((_feature, ...parts) => void logged.push(toLogText(parts)));
  }
});

afterEach(async () => {
  await until(async () => expect(await BFFClient.getAllMessages()).toHaveLength(0));
  cleanup();
  await services.stop();
});

const until = (check: () => unknown) => vi.waitFor(check);
const open = () =>
  render(
    <Provider store={store}>
      <PubnubChannelSubscriber />
    </Provider>,
  );
const dispatch = (action: { type: string; payload?: unknown }) => act(() => void store.dispatch(action));
const link = (id: number) =>
  dispatch({ type: auth0ActionTypes.linkVehicle, payload: { id, vehicleId: id, sessionId: `s-${id}` } });
const unlink = () => dispatch({ type: auth0ActionTypes.unlinkVehicle });
const publish = (text: string, vehicleId = 12) =>
  services.realTime.publish(vehicleId, { Type: 'Note', Message: text });
const hasHeard = (...texts: string[]) => until(() => expect(heard).toEqual(texts));
const isConnected = (flag = true) =>
  until(() => expect(store.getState().pubnub.pubnubConnectedState).toBe(flag));
const arrivedAt = (path: string) => services.switches.arrived.filter(({ url }) => url.startsWith(path));
const pushTokensOf = (channel: string) => [...(services.realTime.pushTokens.get(channel) ?? [])];

async function listen(): Promise<ReturnType<typeof open>> {
  const app = open();
  link(12);
  await isConnected();
  return app;
}

test('a link requests both channels and the planning, and the first message arrives even if it was sent before', async () => {
  services.realTime.onSubscribed((vehicleId) => publish('welcome', vehicleId));
  await listen();
  await hasHeard('welcome');

  expect(arrivedAt('/v1/drivers/pushaccess/authenticatevehicle').map(({ body }) => body)).toEqual(
    [false, true].map((isPersistent) => ({
      query: { NA: 'NA' },
      update: {
        clientIdentifier: isPersistent ? 'Corvanta_PERSISTENT' : expect.stringMatching(/_.+_Corvanta$/),
        isPersistent,
        vehicleId: '12',
        customerIdDovra: 1,
      },
    })),
  );
  await until(() => expect(arrivedAt('/v1/api/planning/syncplanning')).toHaveLength(1));
  expect(arrivedAt('/v2/subscribe')[0]?.url).toMatch(/sub-local\/veh-12-a,veh-12-b\/0.*uuid=1001/);
});

test.each<[string, () => Promise<() => unknown>]>([
  [
    'more failures than the client would bear by itself',
    async () => {
      services.switches.answerWith({ path: '/v2/subscribe', hangUp: 'before' });
      setNetworkState({ isConnected: true, type: 'cellular' });
      await until(() => expect(arrivedAt('/v2/subscribe').length).toBeGreaterThan(12));
      return () => services.switches.answerNormally();
    },
  ],
  [
    'a dead spot',
    async () => {
      services.switches.answerWith({ path: '/v2/subscribe', hangUp: 'before' });
      setNetworkState({ isConnected: false });
      return () => {
        services.switches.answerNormally();
        setNetworkState({ isConnected: true, type: 'wifi' });
      };
    },
  ],
  [
    'a restart of the service',
    async () => {
      await until(() => expect(arrivedAt('/v1/api/planning/syncplanning')[0]?.answered).toBe(true));
      await services.stop();
      await isConnected(false);
      services = await startServices(Number(new URL(services.url).port));
      return () => {};
    },
  ],
  [
    'a restart of the app',
    async () => {
      cleanup();
      return open;
    },
  ],
])('messages that are published during %s arrive, once', async (_name, cut) => {
  await listen();
  publish('before');
  await hasHeard('before');
  const mend = await cut();
  publish('first');
  publish('second');
  mend();
  await hasHeard('before', 'first', 'second');
  publish('after');
  await hasHeard('before', 'first', 'second', 'after');
  await isConnected();
});

test.each([
  ['an unlink', () => {}],
  [
    'an unlink and a restart',
    () => {
      cleanup();
      open();
    },
  ],
])(
  'after %s nothing of the former vehicle arrives, even with a new push token and a new link',
  async (_when, restart) => {
    dispatch(pubnubActions.updateRegistrationToken('phone-1'));
    await listen();
    await until(() => expect(pushTokensOf('veh-12-b')).toEqual(['phone-1']));

    unlink();
    await until(() => expect(pushTokensOf('veh-12-b')).toEqual([]));
    const requestsUntilUnlink = arrivedAt('/v2/subscribe/sub-local/veh-12').length;
    restart();
    dispatch(pubnubActions.updateRegistrationToken('phone-2'));
    publish('for the next driver');
    link(34);
    publish('for this one', 34);

    await hasHeard('for this one');
    await until(() => expect(pushTokensOf('veh-34-a')).toEqual(['phone-2']));
    expect(pushTokensOf('veh-12-b')).toEqual([]);
    expect(arrivedAt('/v2/subscribe/sub-local/veh-12')).toHaveLength(requestsUntilUnlink);
  },
);

test('late answers for a former vehicle do not cut off the channels of the next one', async () => {
  const path = '/v1/drivers/pushaccess/authenticatevehicle';
  const answered = (status: number) => arrivedAt(path).filter((request) => request.status === status);
  Object.assign(bffTimes, { nextTryAfter: 20, nextTryOfFailed: 20 });
  services.switches.answerWith({ path, status: 500 });
  open();
  link(12);
  await until(() => expect(answered(500).length).toBeGreaterThan(4));
  unlink();
  // The requests for truck 12 are repeated first.
  services.switches.answerNormally();
  services.switches.answerWith({ path, status: 500, times: 2 });
  link(34);
  await until(() => expect(answered(200)).toHaveLength(4));
  await until(async () => expect(await BFFClient.getAllMessages()).toHaveLength(0));
  await isConnected();
  publish('for truck 34', 34);
  await hasHeard('for truck 34');
  expect(arrivedAt('/v1/drivers/pushaccess/subscribe')).toHaveLength(2);
});

test('a link ends the pushes of a vehicle that was left in a dead spot before the app was closed', async () => {
  services.realTime.pushTokens.set('veh-12-b', new Set(['phone-1', 'phone-2']));
  dispatch(pubnubActions.updateRegistrationToken('phone-1'));
  open();
  link(34);
  await until(() => expect(pushTokensOf('veh-34-b')).toEqual(['phone-1']));
  expect(pushTokensOf('veh-12-b')).toEqual(['phone-2']);
});

test('pushes that could not be called off in a dead spot are called off when the network is back', async () => {
  dispatch(pubnubActions.updateRegistrationToken('phone-1'));
  await listen();
  await until(() => expect(pushTokensOf('veh-12-b')).toEqual(['phone-1']));
  services.switches.answerWith({ path: '/v1/push', status: 503 });
  dispatch({ type: auth0ActionTypes.setForceLogoutData, payload: { forceLogoutData: { Date: '' } } });
  await until(() => expect(logged.join()).toContain('removeChannels status'));
  await isConnected(false);

  services.switches.answerNormally();
  setNetworkState({ isConnected: true, type: 'cellular' });
  await until(() => expect(pushTokensOf('veh-12-b')).toEqual([]));
});

test('a message that is not JSON is logged, and the next one, a JSON text, is handled', async () => {
  await listen();
  services.realTime.publish(12, '{"Type":');
  services.realTime.publish(12, '{"Type":"Note","Message":"as text"}');
  await hasHeard('as text');
  expect(logged.join()).toContain('usePubNubHook | exception | ');
});

test.each<[string, string, Partial<AnswerRule>]>([
  ['the backend refuses the channel', 'authenticatevehicle', { status: 403 }],
  ['the answer names no channel', 'authenticatevehicle', { status: 200 }],
  ['a gateway answers', 'authenticatevehicle', { status: 404, text: '<html>Not here</html>' }],
  ['a maintenance page answers', 'subscribe', { status: 200, text: '<html>Back soon</html>' }],
  ['the channel is not opened', 'subscribe', { status: 200, body: { isSuccess: false } }],
])('when %s the app repeats the request until the vehicle has its channel', async (_name, route, answer) => {
  Object.assign(bffTimes, { retryWait: 1, nextTryAfter: 20, nextTryOfFailed: 40 });
  const path = `/v1/drivers/pushaccess/${route}`;
  services.switches.answerWith({ path, ...answer });
  open();
  link(12);
  await until(() => expect(arrivedAt(path).length).toBeGreaterThan(8));
  expect(arrivedAt('/v2/subscribe')).toEqual([]);
  services.switches.answerNormally();
  publish('at last');
  await hasHeard('at last');

  await until(async () => expect(await BFFClient.getAllMessages()).toHaveLength(0));
  const { length } = arrivedAt('/v1/drivers/pushaccess');
  await new Promise((resolve) => setTimeout(resolve, 5 * bffTimes.nextTryOfFailed));
  expect(arrivedAt('/v1/drivers/pushaccess')).toHaveLength(length);
});

test('both channels are kept alive, and no token gets into the queue or the log', async () => {
  const intervals = vi.spyOn(globalThis, 'setInterval');
  const queued = vi.spyOn(BFFClient, 'insertMessageInQueueDb');
  dispatch(pubnubActions.updateRegistrationToken('phone-1'));
  await listen();
  const [tick] = intervals.mock.calls.find(([, period]) => period === trackingConstants.pushAccessTimeout)!;
  tick();

  const keptAlive = () => arrivedAt('/v1/drivers/pushaccess/keepchannelalive').map(({ status }) => status);
  await until(() => expect(keptAlive()).toEqual([200, 200]));
  await until(() => expect(logged.join()).toContain('add channels status'));
  expect(queued).toHaveBeenCalledTimes(4);
  expect(JSON.stringify(queued.mock.calls) + logged.join()).not.toMatch(/st-veh|phone-1/);
});

test("the messages of a channel's history are handled in their order", async () => {
  await listen();
  publish('one');
  publish('two');
  await until(() => expect(heard).toEqual(['one', 'two']));
  await new ChannelController().pnHistory('veh-12-b');
  expect(heard).toEqual(['one', 'two', 'one', 'two']);
});

test('asking for a vehicle in use begins its hand-over', async () => {
  await store.dispatch(pubnubActionThunks.sendInUseAccessRequest('{"vehicleId":12}'));
  expect(store.getState().automaticAuthenticationReducer).toMatchObject({
    isVehicleUsed: true,
    vehicleAccessStatus: 'ACCESS_REQUESTED',
  });
});
