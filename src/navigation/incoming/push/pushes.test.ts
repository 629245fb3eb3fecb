import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { deleteBroadcastTable } from '@/chat/service/chatToken';
import * as chatEvents from '@/chat/service/messageEvents';
import { userTokenClaims } from '@/core/constants/userTokenClaims';
import { settingActions } from '@/core/device/state/settingActions';
import { environments } from '@/core/environments/environments';
import { logger } from '@/core/logging/logger';
import { toLogText } from '@/core/logging/maskSecrets';
import { readForcedSignOut } from '@/core/notifications/forcedSignOut';
import { PageNames } from '@/core/pages/PageNames';
import { i18n } from '@/core/startup/i18n';
import { store } from '@/core/store/store';
import { setSlices } from '@/core/store/testing/setSlices';
import { setPlatformKind } from '@/platform/device/platformKind.node';
import { setAppState } from '@/platform/lifecycle/appState.node';
import { localNotifications, tapNotification } from '@/platform/notifications/localNotifications.node';
import { deliverPush, listenToNotifications } from '@/platform/notifications/notificationEvents.node';
import { givePushToken } from '@/platform/notifications/pushToken.node';
import { sound } from '@/platform/sound/sound.node';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { getSecret, setSecret } from '@/platform/storage/secureStore';
import * as renewal from '@/signin/tokens/getAccessToken';
import * as linking from '@/vehiclelink/events/handleLinkingEvents';
import { chatPush, deliveryAnswer, eventPush, fleetPush, officePush } from '~/services/realtime/pushes';
import { type RunningServices, startServices } from '~/services/startServices';
import { NotificationHandler } from './NotificationHandler';
import { receiveNotification } from './receiveNotification';

listenToNotifications(receiveNotification);

let services: RunningServices;
let logged: string[];

beforeEach(async () => {
  await vi.waitFor(() => expect(store.getState()._persist.rehydrated).toBe(true));
  services = await startServices();
  environments[0].driverBFF = services.url;
  environments[0].messagingConfig!.api_url = `${services.url}/chat`;
  store.dispatch(settingActions.setClearStorage());
  setSlices(store, { auth: { selectedAppVersion: 'v1', accessToken: 'abc' } });
  await keyValueStore.setItem('LoginTimestamp', '1');
  await keyValueStore.removeItem('forceLogout');
  localNotifications.delivered = [];
  sound.playing = undefined;
  setAppState('background');
  logged = [];
  for (const level of ['debug', 'info', 'error'] as const) {
    vi.spyOn(logger, level).mockImplementation((_feature, ...parts) => void logged.push(toLogText(parts)));
  }
});

afterEach(async () => {
  vi.useRealTimers();
  setPlatformKind('android');
  await services.stop();
});

const shown = () => localNotifications.delivered;
const answer = (action?: string) => tapNotification(shown()[0]!.id, action);
const visiblePage = () => store.getState().mainNavigation.visiblePage;
const messaging = () => store.getState().messagingReducer;

describe('a push of the office', () => {
  const { PlanningModule, Messaging, DriverActivitiesModule } = PageNames;

  test.each([
    ['PLANNING', undefined, PlanningModule],
    ['PLANNING', 'Go to Planning', PlanningModule],
    ['PLANNING', 'Cancel', undefined],
    ['MESSAGING', undefined, Messaging],
    ['MESSAGING', 'Go to Messaging', Messaging],
    ['MESSAGING', 'Cancel', undefined],
    ['ACTIVITIES', 'Go to Activities', DriverActivitiesModule],
  ])('%s, answered with %s, leads to %s and ends the sound', async (category, action, page) => {
    setSlices(store, { mainNavigation: { visiblePage: PageNames.SettingsTab } });
    await deliverPush(officePush(category, 'News', 'Gate 4'));
    expect(shown()).toMatchObject([
      { title: 'News', message: 'Gate 4', notification: { quietActions: ['Cancel'] } },
    ]);
    expect(sound.playing).toBe('once');

    await answer(action);
    expect(visiblePage()).toBe(page ?? PageNames.SettingsTab);
    expect(messaging().isReadOutLoud).toBe(false);
    expect(sound.playing).toBeUndefined();
    if (action) expect(shown()).toEqual([]);
  });

  test('covers the screen for two seconds at most, even if no page removes the loader', async () => {
    await deliverPush(officePush('ACTIVITIES', 'News', 'Gate 4'));
    const timers = vi.spyOn(globalThis, 'setTimeout');
    await answer('Go to Activities');
    expect(messaging().pushNotificationInfo).toEqual({ showLoader: true });
    for (const [callback, wait] of timers.mock.calls) if (wait === 2000) callback();
    expect(messaging().pushNotificationInfo).toEqual({});
  });

  test('can be read aloud in any language of the app', async () => {
    await i18n.changeLanguage('de');
    await deliverPush(officePush('MESSAGING', 'New Message', 'Tor 4'));
    const label = shown()[0]?.actions?.[1];
    await answer(label);
    await i18n.changeLanguage('en');
    expect(label).not.toBe('Read out Loud');
    expect(visiblePage()).toBe(Messaging);
    expect(messaging()).toMatchObject({
      isReadOutLoud: true,
      pushNotificationMessage: { message: { txt: 'Tor 4' } },
    });
  });

  test('about the planning replaces the last one, but messages are all kept', async () => {
    for (const category of ['PLANNING', 'MESSAGING']) {
      for (const text of ['one', 'two']) await deliverPush(officePush(category, category, text));
    }
    expect(shown().map(({ title, message }) => `${title} ${message}`)).toEqual([
      'PLANNING two',
      'MESSAGING one',
      'MESSAGING two',
    ]);
  });

  test.each<[string, { sent?: number; clock?: number }, taken?: number]>([
    ['at once', { sent: 68 }, 68],
    ['after it has waited over a weekend for the phone', { sent: 5 }, 5],
    ['without the time when it was sent', { sent: 0 }, 68],
    ['from a server whose clock is ahead', { sent: 69 }, 68],
    ['on a phone whose clock is two hours ahead', { sent: 5, clock: 2 }, 7],
    ['when he has linked another vehicle since', { sent: 0.5 }, undefined],
  ])(
    'that ends the session, and comes %s, is noted for the time when the driver opens the app',
    async (_, push, taken) => {
      const { sent = 0, clock = 0 } = push;
      const at = (hour: number) => Date.parse('2026-01-02T10:00Z') + hour * 3_600_000;
      vi.useFakeTimers({ toFake: ['Date'], now: at(68) });
      setSlices(store, {
        auth: { sessionId: 's-0', linkTime: at(1) },
        driveState: {
          location: { latitude: 52, longitude: 5, clock: { error: clock * 3_600_000, lead: 0, since: 0 } },
        },
      });
      for (const told of [
        officePush('FORCE LOGOUT', 'Vehicle taken', ''),
        officePush('PLANNING', 'Logout', ''),
      ]) {
        await keyValueStore.removeItem('forceLogout');
        localNotifications.delivered = [];
        await deliverPush(told, undefined, sent && at(sent));
        expect(shown()).toMatchObject(taken ? [{ actions: [] }] : []);
        expect(await readForcedSignOut()).toEqual(taken && new Date(at(taken)));
      }
    },
  );

  test('is not shown any more once the vehicle is taken: it is for the driver who has it now', async () => {
    setSlices(store, { auth: { sessionId: 's-1' } });
    const write = () => deliverPush(officePush('MESSAGING', 'New Message', 'Gate 4'));
    await deliverPush(officePush('', 'Logout', 'Another driver has your vehicle'));
    await write();
    expect(shown().map(({ title }) => title)).toEqual(['Logout']);
    setSlices(store, { auth: { sessionId: 's-2' } });
    await write();
    expect(shown().map(({ title }) => title)).toEqual(['Logout', 'New Message']);
  });

  test('is not shown in an open app, to a driver who has signed out, or when it cannot be read', async () => {
    const push = officePush('PLANNING', 'News', '');
    await deliverPush({ ...push, alert: '{"title":' });
    expect(logged.join()).toContain(' getMessageBody exception | ');
    setAppState('active');
    await deliverPush(push);
    setAppState('background');
    await keyValueStore.setItem('LoginTimestamp', '');
    await deliverPush(push);
    expect(shown()).toEqual([]);
  });

  test.each([
    [undefined, undefined, false],
    [{ action: 'cancel' }, undefined, false],
    [{}, Messaging, false],
    [{ action: 'ReadLoud' }, Messaging, true],
  ])('that iOS shows by itself, answered with %j, leads to %s', async (reply, page, isReadOutLoud) => {
    setPlatformKind('ios');
    const before = visiblePage();
    await deliverPush({ aps: { category: 'MESSAGING', alert: { body: 'Gate 4' } } }, reply);
    expect([visiblePage(), messaging().isReadOutLoud]).toEqual([page ?? before, isReadOutLoud]);
  });
});

describe('a driver of the fleet platform', () => {
  const detailHeader = { userId: 'usr-2002', driverId: 'drv-2002' };
  const message = { ...chatPush('m-1', 'usr-7', 'usr-2002'), id: '-17' };
  const delivery = '/chat/users/delivered';
  const answerDelivery = (body: object, times?: number) =>
    services.switches.answerWith({ path: delivery, status: 200, body, times });
  const arrivedAt = (path: string) => services.switches.arrived.filter(({ url }) => url === path);

  beforeEach(async () => {
    const { selectedCompany } = store.getState().company;
    setSlices(store, {
      auth: {
        selectedAppVersion: 'v2',
        driverId: 'drv-2002',
        user: { [userTokenClaims.quillon]: 'usr-2002' },
      },
      company: { selectedCompany: { ...selectedCompany, setScheduledTripAccess: 'Available' } },
    });
    await setSecret('MF_USER_TOKEN', 'chat-token-of-yesterday');
  });

  test.each([
    ['background', 'v2', 'driver.assetLink.v2', 1],
    ['active', 'v2', 'driver.assetLink.v2', 1],
    ['background', 'v2', 'position.registered', 0],
    ['background', 'v1', 'driver.assetLink.v2', 0],
  ] as const)(
    'app %s, %s: %s reaches the vehicle link %i times',
    async (state, version, detailType, times) => {
      const link = vi.spyOn(linking, 'handleLinkingEvents').mockResolvedValue();
      setSlices(store, { auth: { selectedAppVersion: version } });
      setAppState(state);
      await deliverPush(fleetPush({ detailType, detail: {}, detailHeader }));
      expect(link).toHaveBeenCalledTimes(times);
    },
  );

  test('gets no events of his vehicle after he has signed out, so that the next driver sees none', async () => {
    const link = vi.spyOn(linking, 'handleLinkingEvents');
    await keyValueStore.setItem('LoginTimestamp', '');
    await deliverPush(fleetPush({ detailType: 'driver.assetLink.v2', detail: {}, detailHeader }));
    expect(link).not.toHaveBeenCalled();
  });

  test('sees a chat message in its notification, and a tap opens the conversation with the stored message', async () => {
    const stored = vi.spyOn(chatEvents, 'handleReceivedMessage').mockResolvedValue();
    answerDelivery(deliveryAnswer('m-1', 'Mia', 'Tor 4 ist frei ✓'));
    await deliverPush(message);
    expect(shown()).toMatchObject([
      { id: '17', title: 'New message', message: 'Mia: Tor 4 ist frei ✓', notification: { group: 'usr-7' } },
    ]);
    expect(arrivedAt(delivery)).toMatchObject([
      {
        headers: { authorization: 'chat-token-of-yesterday' },
        body: { messageId: 'm-1', chatType: 'normal', messageFrom: 'usr-7@localhost' },
      },
    ]);
    expect(stored.mock.calls).toMatchObject([
      [
        { msgId: 'm-1', fromUserId: 'usr-7', toUserId: 'usr-2002', msgBody: { nickName: 'Mia' } },
        true,
        false,
      ],
    ]);
    expect(logged.join()).not.toContain('chat-token');

    await answer();
    expect([visiblePage(), store.getState().conversations.conversationId]).toEqual([
      'Conversations',
      'usr-7',
    ]);
    expect(shown()).toEqual([]);
  });

  test('gets a notification of a picture, which is not stored: the chat fetches it', async () => {
    const stored = vi.spyOn(chatEvents, 'handleReceivedMessage');
    answerDelivery(deliveryAnswer('m-1', 'Mia', 'caption'));
    await deliverPush({ ...message, message_content: 'IMAGE' });
    expect(shown()).toMatchObject([{ message: 'Mia: Image Received' }]);
    expect(stored).not.toHaveBeenCalled();
  });

  test('gets the text of a message even if both of his tokens have run out', async () => {
    vi.spyOn(chatEvents, 'handleReceivedMessage').mockResolvedValue();
    setSlices(store, { auth: { accessToken: `a.${btoa('{"exp":1}')}.x` } });
    vi.spyOn(renewal, 'getAccessToken').mockImplementation(async () => {
      await fetch(`${services.url}/status`);
      setSlices(store, { auth: { accessToken: 'renewed' } });
      return 'renewed';
    });
    const login = { path: '/v2/api/mirrorFlyLogin', times: 1 };
    services.switches.answerWith({ ...login, status: 401 });
    services.switches.answerWith({ ...login, status: 200, body: { data: { token: 'of-today' } } });
    answerDelivery({ status: 401 }, 1);
    answerDelivery(deliveryAnswer('m-1', 'Mia', 'Gate 4'));
    await deliverPush(message);
    expect(shown()).toMatchObject([{ message: 'Mia: Gate 4' }]);
    expect(arrivedAt(login.path)[1]?.headers.authorization).toBe('Bearer renewed');
    expect(arrivedAt(delivery)[1]?.headers.authorization).toBe('of-today');
    expect(await getSecret('MF_USER_TOKEN')).toBe('of-today');
  });

  test('sees no notification of a message that cannot be decrypted or was recalled', async () => {
    vi.spyOn(chatEvents, 'handleReceivedMessage').mockResolvedValue();
    const unsend = vi.spyOn(chatEvents, 'handleUnsend').mockResolvedValue();
    answerDelivery({ status: 200, data: { messageContent: btoa('x'.repeat(40)), messageId: 'm-0' } }, 1);
    answerDelivery(deliveryAnswer('m-1', 'Mia', 'Gate 4'));
    for (const id of ['m-0', 'm-1', 'm-2']) await deliverPush(chatPush(id, 'usr-7', 'usr-2002'));
    await deliverPush({
      push_from: 'MirrorFly',
      type: 'recall',
      message_id: 'm-1',
      send_from: 'usr-7@localhost',
    });
    expect(shown().map(({ tag }) => tag)).toEqual(['m-2']);
    expect(unsend.mock.calls).toMatchObject([
      [{ msgType: 'recallMessage', msgId: 'm-1', fromUserId: 'usr-7' }],
    ]);
  });

  test.each(['created', 'updated', 'removed'])(
    'gets to the schedule by a tap on the notification of a trip that was %s',
    async (event) => {
      const detail = { event, tripId: 't-1', legId: 'l-1' };
      await deliverPush(
        eventPush({ detailType: `scheduled.trip.${event}`, detail, detailHeader }, 'Trip', event),
      );
      expect(shown()).toMatchObject([{ title: 'Trip', message: event }]);
      await answer();
      expect(visiblePage()).toBe(PageNames.ScheduleTab);
      expect(store.getState().schedule).toMatchObject(
        event === 'removed' ? { notificationEventType: event } : { waitingEvents: [{ detail: { detail } }] },
      );
    },
  );

  test.each([
    ['the same', {}],
    ['the older', { selectedAppVersion: 'v1' as const, driverId: undefined, user: { name: 'Anna' } }],
  ])(
    'whose sign-out could not reach all services leaves no pushes to a driver of %s platform',
    async (_, next) => {
      setSlices(store, { auth: next });
      const stored = vi.spyOn(chatEvents, 'handleReceivedMessage');
      const ofBen = { userId: 'usr-2003', driverId: 'drv-2003' };
      const detail = { event: 'updated', tripId: 't-1', legId: 'l-1' };
      const unlink = { unlinkEvent: { serverTime: new Date().toISOString() } };
      answerDelivery(deliveryAnswer('m-1', 'Mia', 'Gate 4'));
      await deliverPush(chatPush('m-1', 'usr-7', ofBen.userId));
      await deliverPush(
        eventPush({ detailType: 'scheduled.trip.updated', detail, detailHeader: ofBen }, 'Trip of Ben', ''),
      );
      await deliverPush(
        eventPush(
          { detailType: 'driver.assetLink.v2', detail: unlink, detailHeader: ofBen },
          'Vehicle taken',
          '',
        ),
      );
      expect([shown(), arrivedAt(delivery)]).toEqual([[], []]);
      expect(stored).not.toHaveBeenCalled();
    },
  );

  test.each([
    ['2026-01-05T09:00:00Z', ['Vehicle taken']],
    ['2026-01-05T07:00:00Z', []],
  ])('is told of an unlink at %s only if that is newer than the last change', async (serverTime, titles) => {
    setSlices(store, {
      linkVehicleReducer: { recentDriverStatus: { timeStamp: Date.parse('2026-01-05T08:00Z') } },
    });
    const event = {
      detailType: 'driver.assetLink.v2',
      detail: { unlinkEvent: { serverTime } },
      detailHeader,
    };
    await deliverPush(eventPush(event, 'Vehicle taken', 'Another driver has it'));
    expect(shown().map(({ title }) => title)).toEqual(titles);
  });

  test.each([
    ['/nothing', 'success', 1],
    ['/v2/api/mirrorFlyDeleteBroadcastTable', 'failed', 1],
    ['/v2/api/mirrorFlyLogin', 'failed', 3],
  ])('with %s failing, the deletion of the broadcast table ends in %s', async (path, status, tokens) => {
    services.switches.answerWith({ path, status: 500 });
    services.switches.answerWith({ path: '/v2/api/mirrorFly', status: 200, body: { data: { token: 'mf' } } });
    await deleteBroadcastTable(0);
    expect(store.getState().setting.deleteBroadcastStatus).toBe(status);
    expect(arrivedAt('/v2/api/mirrorFlyLogin')).toHaveLength(tokens);
  });
});

test('a notification whose fields come back as texts is handled like any other', async () => {
  const officeNews = {
    id: 1299,
    channelId: 'push-notification-id',
    userInteraction: true,
    foreground: false,
  };
  const fields = {
    title: '',
    message: '',
    data: {},
    userInfo: JSON.stringify({ name: 'push-notification', category: 'PLANNING' }),
    actions: JSON.stringify(['Go to Planning', 'Cancel']),
  };
  await NotificationHandler.onAction({ ...officeNews, ...fields, action: 'Go to Planning' });
  expect(visiblePage()).toBe(PageNames.PlanningModule);

  const hear = vi.fn();
  const finish = vi.fn();
  NotificationHandler.attachNotification('what-happens-popup', hear);
  const reminder = {
    ...officeNews,
    ...fields,
    id: 2,
    channelId: 'work',
    data: { name: 'what-happens-popup' },
  };
  await NotificationHandler.onHeadlessActionHandler({ notification: { ...reminder, action: 'Yes', finish } });
  expect(hear.mock.lastCall).toMatchObject([{ id: '2', actions: ['Go to Planning', 'Cancel'] }]);
  expect(finish).toHaveBeenCalledOnce();
});

test('the push token is stored, and does not appear in the log', async () => {
  const stop = NotificationHandler.init();
  givePushToken('phone-1');
  givePushToken('');
  stop();
  expect(store.getState().pubnub.token).toBe('phone-1');
  await vi.waitFor(async () => expect(await getSecret('NOTIFICATION_TOKEN')).toBe('phone-1'));
  expect(logged.join()).not.toContain('phone-1');
});
