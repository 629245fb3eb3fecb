/*
 * Checks what the app does with messages published to its vehicle. The first test publishes
 * plannings, text messages, settings, a wish for log files and sign-outs, and looks for the
 * effects on the screen or in the requests that services.switches has recorded. The second
 * interrupts the connection in three ways and expects that what is sent meanwhile shows exactly
 * once. It takes the clock before the work starts, as letTimePass later moves the app's time on by
 * hand.
 */
import { gunzipSync } from 'node:zlib';
import { demoDay } from '../services/planning/demoDay';
import { type RunningServices, startServices } from '../services/startServices';
import { LinkVehiclePage } from './pages/LinkVehiclePage';
import { MessagesPage } from './pages/MessagesPage';
import { Notifications } from './pages/Notifications';
import { PlanningPage } from './pages/PlanningPage';
import { SignInPage } from './pages/SignInPage';
import { endShift } from './support/endShift';
import { letTimePass, takeTheClock } from './support/letTimePass';
import { setNetwork } from './support/network';
import { reportsOf } from './support/reports';
import { startWork } from './support/startWork';
import { expect, test } from './support/test';
import { withoutHurry } from './support/watchApp';
import { waveAway } from './support/waveAway';

const truck = 12;

/**
 * Compares only the beginning of the address, so requests with a query or a longer path count too.
 * The services are a parameter because the second test replaces them halfway.
 */
const arrivedAt = ({ switches }: RunningServices, path: string) =>
  switches.arrived.filter(({ url }) => url.startsWith(path));

test('what the office sends to the vehicle shows at once, until it takes the vehicle away', async ({
  page,
  services,
}) => {
  const { dispatch, realTime } = services;
  const publish = (Type: string, Message: unknown) => realTime.publish(truck, { Type, Message });
  const messages = new MessagesPage(page);
  const planning = new PlanningPage(page);
  await startWork(page);

  await test.step('a planning, after things that are none', async () => {
    // Four messages that must change nothing: no JSON, an unknown type, data that can't be
    // unpacked, and a sign-out for another session. That the planning after them still arrives
    // shows that the app goes on listening.
    realTime.publish(truck, 'no JSON');
    publish('Weather', {});
    publish('MultiPartPlanning', { CompressedData: 'cut off' });
    publish('ForcedLogout', { SessionId: 'of another driver', Date: new Date().toISOString() });
    services.planning.plan(truck, demoDay(services.url));
    await planning.followNotice();
    await expect(planning.trip(40)).toBeVisible();
  });

  await test.step('messages, their addressees and their status', async () => {
    await messages.open();
    dispatch.file(truck, 'Outbox', { Text: 'Loaded and on my way' });
    dispatch.sync(truck);
    await expect(messages.bubble('Loaded and on my way')).toBeVisible();
    dispatch.read(truck);
    await expect(messages.bubble('Loaded and on my way').getByTestId('textBubbleRead')).toBeVisible();
    publish('AddressBook', { Contacts: [{ Id: 7, Name: 'Night desk' }] });
    dispatch.write(truck, 'Gate 4 is free');
    await expect(messages.bubble('Gate 4 is free')).toBeVisible();
    await messages.write('Thanks');
    await messages.chooseAddressee('Night desk');
    await messages.send();
    await expect(messages.bubble('Thanks')).toContainText('Night desk');
  });

  await test.step('a wish for log files, which tell of the bad messages and of no token', async () => {
    publish('LogfileRequest', { FeatureTexts: ['F_SERVER'] });
    // Each upload carries a gzip file as base64. Both layers are undone and the texts joined, so
    // it doesn't matter which upload holds a line.
    const log = () =>
      arrivedAt(services, '/v1/device/logfile')
        .map(({ body }) => gunzipSync(Buffer.from((body as { file: string }).file, 'base64')))
        .join();
    await expect.poll(log).toContain('usePubNubHook | exception | ');
    expect(log()).toContain('subscribeChannel | channelInfos: ');
    // Means something only after the poll above: with no log uploaded yet, the text would be empty
    // and the check would pass.
    expect(log()).not.toContain('st-veh');
  });

  await test.step('settings', async () => {
    await withoutHurry(page, async () => {
      publish('Settings', { FunctionalConfig: { UsageAtWork: '0;0;1;0;0;2;0;0;1' } });
      await expect(page.getByText('Text Messaging Disabled')).toBeVisible();
    });
    await expect(messages.menuEntry).toBeHidden();
  });

  await test.step('a forced sign-out', async () => {
    // The time of the sign-out doubles as its mark, by which the report that follows from it is
    // found among the others.
    const takenAt = new Date().toISOString();
    publish('ForcedLogout', { SessionId: 's-1', Date: takenAt });
    await expect(page.getByTestId('vehicleItem')).toContainText('12-CVT-1');
    await expect
      .poll(() => reportsOf(services).map(({ body }) => body))
      .toContainEqual(expect.objectContaining({ creationTimestamp: takenAt }));
  });
});

test('what is published during a break arrives once, and nothing after the sign-out', async ({
  page,
  services,
}) => {
  const messages = new MessagesPage(page);
  const notifications = await Notifications.of(page);
  await takeTheClock(page);
  // The vehicle stands still all the time, and the app asks for the reason.
  await waveAway(page.getByTestId('whatHappensCancelButton'));
  await startWork(page);
  await notifications.giveToken('phone-1');
  await expect.poll(() => [...(services.realTime.pushTokens.get('veh-12-b') ?? [])]).toEqual(['phone-1']);
  await messages.open();

  await test.step('the service is gone for minutes', async () => {
    services.switches.answerWith({ path: '/v2/subscribe', hangUp: 'before' });
    // This message ends the request that is open already.
    services.dispatch.write(truck, 'Before the break');
    await expect(messages.bubble('Before the break')).toBeVisible();
    services.dispatch.write(truck, 'During the break');
    // Eight steps of 15 seconds make two minutes on the app's clock. In steps, the app can try
    // again and fail several times in between.
    for (let tries = 0; tries < 8; tries += 1) await letTimePass(page, 15_000);
    await expect(messages.bubble('During the break')).toBeHidden();
    services.switches.answerNormally();
    await letTimePass(page, 15_000);
    await expect(messages.bubble('During the break')).toBeVisible();
  });

  await test.step('a dead spot', async () => {
    await setNetwork(page, false);
    services.dispatch.write(truck, 'During the dead spot');
    await letTimePass(page, 60_000);
    await setNetwork(page, true);
    await expect(messages.bubble('During the dead spot')).toBeVisible();
  });

  await services.stop();
  // The same port keeps the address that the open app uses. From here on only restarted may be
  // used, since services has been stopped.
  const restarted = await startServices(Number(new URL(services.url).port));
  try {
    const Message = { ServerMsgId: 2_000_000_000, Text: 'During the restart' };
    restarted.realTime.publish(truck, { Type: 'TextMessageDispatcher', Message });
    await letTimePass(page, 15_000);
    await expect(messages.bubble('During the restart')).toBeVisible();
    // The pattern fits four texts: before and during the break, during the dead spot and during
    // the restart. A message that is shown twice would make it five.
    await expect(messages.bubble(/the (break|dead spot|restart)/)).toHaveCount(4);

    await page.getByTestId('bottomNavigationDriverActivitiesModule').click();
    await endShift(page);
    await expect.poll(() => arrivedAt(restarted, '/v1/push').at(-1)?.url).toContain('remove=veh-12');
    await new SignInPage(page).signIn('anna@corvanta.test', 'Trucks-2024');
    // Counted after the sign-out and before the next vehicle is linked, so a single new request
    // for the channel of the former vehicle would raise it.
    const listenedBefore = arrivedAt(restarted, '/v2/subscribe/sub-local/veh-12').length;
    await new LinkVehiclePage(page).link('456');
    // The message for the former vehicle goes out first. Once the one for vehicle 34 is reported
    // as delivered, the app is listening to the new vehicle, and the count for the old one can be
    // compared.
    restarted.dispatch.write(truck, 'For the former vehicle');
    restarted.dispatch.write(34, 'For the new vehicle');
    await expect
      .poll(() => arrivedAt(restarted, '/v2/api/messages/update').at(-1)?.body)
      .toMatchObject({
        vehicleId: 34,
        status: 'delivered',
      });
    expect(arrivedAt(restarted, '/v2/subscribe/sub-local/veh-12')).toHaveLength(listenedBefore);
  } finally {
    // Stopped here even when a check fails, because this test started these services itself.
    await restarted.stop();
  }
});
