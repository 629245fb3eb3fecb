import { dispatcherId } from '../services/chat/Organisation';
import { chatPush, eventPush, fleetPush } from '../services/realtime/pushes';
import type { RunningServices } from '../services/startServices';
import { EcoPage } from './pages/EcoPage';
import { HistoryPage } from './pages/HistoryPage';
import { Notifications } from './pages/Notifications';
import { ProfileCard } from './pages/ProfileCard';
import { SchedulePage } from './pages/SchedulePage';
import { ServiceTimesPage } from './pages/ServiceTimesPage';
import { WorkflowPage } from './pages/WorkflowPage';
import { planLeg } from './support/changeServices';
import { setNetwork } from './support/network';
import { readDevice, tablesThatHold } from './support/readDevice';
import { reopenApp } from './support/reopenApp';
import { ben, carla, signInToChat, startWithChat } from './support/signInToChat';
import { expect, test } from './support/test';
import { comesToRest, withoutHurry } from './support/watchApp';

const hanna = { id: 'usr-1005', name: 'Hanna Weber' };
const detailHeader = { userId: ben.id, driverId: 'drv-2002', assetId: ben.vehicle };

interface Told {
  status?: string;
  sessionId?: string;
  entryOperation?: string;
  value?: string | null;
  isOfflineFeedback?: boolean;
  activityDefinitionName?: string;
}

/** The driver's work as the office has accepted it, in a line for each report. */
const workOf = ({ switches }: RunningServices): string[] =>
  switches.arrived
    .filter(({ url, status }) => /\/(feedback|activities|unlink)$/.test(url) && status === 200)
    .map(({ url, body }) => {
      const { status, sessionId, entryOperation, value, ...told } = body as Told;
      const subject = sessionId ?? url.split('/').at(-2);
      const what = status ?? entryOperation ?? told.activityDefinitionName ?? 'unlink';
      return [subject, what, value, told.isOfflineFeedback && '(late)'].filter(Boolean).join(' ');
    });

test('a whole day on the fleet platform, and the next driver finds nothing of it', async ({
  page,
  services,
}) => {
  const { chat: chatService, realTime, switches } = services;
  const schedule = new SchedulePage(page);
  const workflow = new WorkflowPage(page);
  const history = new HistoryPage(page);
  const times = new ServiceTimesPage(page);
  const eco = new EcoPage(page);
  const notifications = await Notifications.of(page);
  const openHistory = () => page.getByTestId('bottomNavigationActivityNavigator').click();

  const chat =
    await test.step('Ben looks at his chats, his times and his grades, and starts a trip', async () => {
      const chats = await startWithChat(page);
      await expect(chats.line('Dana Visser')).toBeVisible();
      await times.open();
      await expect(times.cards.first()).toBeVisible();
      await eco.open();
      await expect(eco.trips.first()).toBeVisible();
      await schedule.open();
      await schedule.openActivities('Utrecht – Antwerp');
      await schedule.confirmLeg('Start');
      await schedule.confirmAction('Start');
      await schedule.confirmAction('Finish');
      await expect(schedule.text('Activities (1/3)')).toBeVisible();
      await expect(schedule.stopButton).toBeEnabled();
      return chats;
    });

  await test.step('the backend fails as he starts to load, and he does not wait for it', async () => {
    await comesToRest(page);
    switches.answerWith({ method: 'PUT', status: 503 });
    await schedule.confirmAction('Start');
    await workflow.isAsked('Order number');
    expect(switches.arrived.some(({ status }) => status === 503)).toBe(true);
    switches.answerNormally();
    await expect.poll(() => workOf(services)).toContain('action-112 Started');
  });

  await test.step('a changed trip and a chat message arrive while he types an answer', async () => {
    await workflow.field.fill('48211');
    await planLeg(services, 'leg-1', { name: 'Utrecht – Antwerp, ramp 4' });
    await schedule.popup.getByText('Cancel').click();
    await withoutHurry(page, async () => {
      chatService.send(hanna.id, ben.id, 'Your pay rise is through');
      await chat.part('snackbarActionButton').click();
    });
    await expect(chat.message('Your pay rise')).toBeVisible();
    await chat.send('Between us: thank you');
    await chat.field.fill('Never sent');
    await chat.goBack();

    await schedule.open();
    await schedule.resume();
    await workflow.isAsked('Order number');
    await expect(workflow.field).toHaveValue('48211');
    await workflow.goOn();
    await workflow.choose('What do you load?', 'That was all');
    await workflow.choose('Is the load sealed?', 'No');
    await workflow.confirm();
    await schedule.confirmAction('Finish');
    await expect(schedule.text('Activities (2/3)')).toBeVisible();
  });

  await test.step('the vehicle drives off, and nothing can be started', async () => {
    await expect(schedule.stopButton).toBeEnabled();
    const detail = { driveState: 'driving', timestamp: new Date().toISOString() };
    realTime.sendEvent({ detailType: 'drive.state.changed', detail, detailHeader });
    await expect(schedule.stopButton).toBeDisabled();
  });

  await test.step('the network goes, and the app is ended in the middle of a delivery', async () => {
    await comesToRest(page);
    await setNetwork(page, false);
    await planLeg(services, 'leg-2', { name: 'Back by Ghent' });
    chatService.send(hanna.id, ben.id, 'From January on');
    await schedule.confirmAction('Start');
    await workflow.type('Pallets delivered', '8');
    await workflow.isAsked('Received by');
    await reopenApp(page);

    await schedule.open();
    await schedule.openActivities('Utrecht – Antwerp');
    await schedule.resume();
    await workflow.type('Received by', 'Peeters');
    await workflow.confirm();
    await schedule.confirmAction('Finish');
    await expect(schedule.text('Trips (8)')).toBeVisible();
  });

  await test.step('everything else works without network too', async () => {
    await openHistory();
    await history.start('Waiting');
    await expect(history.activities.first()).toContainText('Waiting');
    await times.open();
    await expect(times.banner).toContainText('You are offline');
    await expect(times.cards.first()).toBeVisible();
    await eco.open();
    await expect(eco.trips.first()).toBeVisible();
    await chat.tab.click();
    await chat.open(hanna.name);
    await chat.send('I am late');
    await expect(chat.status('I am late')).toHaveAttribute('aria-label', 'Waiting');
  });

  await test.step('the network is back, and both sides catch up', async () => {
    await setNetwork(page, true);
    await expect.poll(() => workOf(services)).toContain('a-102 WAITING');
    await schedule.popup.getByText('Cancel').click();
    await expect(chat.status('I am late')).toHaveAttribute('aria-label', 'Delivered');
    await expect(chat.message('From January on')).toBeVisible();
    await chat.goBack();
    await schedule.open();
    await expect(schedule.legs.first()).toContainText('Back by Ghent');
    await expect(schedule.text('Trips (8)')).toBeVisible();
  });

  await test.step('he signs out, and the office has all of it, once and in order', async () => {
    await openHistory();
    const detail = { event: 'updated', tripId: 'trip-2', legId: 'leg-3' };
    const push = eventPush({ detailType: 'scheduled.trip.updated', detail, detailHeader }, 'Trip', 'Changed');
    await notifications.pushInBackground(push, 'Changed');
    await notifications.setVisibility('visible');
    const profile = new ProfileCard(page);
    await profile.open();
    await profile.signOutOfFleet();

    expect(workOf(services)).toEqual([
      'leg-1 pending',
      'instance-111 pending',
      'action-111 Started',
      'instance-111 finished',
      'instance-112 pending',
      'action-112 Started',
      'action-112 Started',
      'action-112 Add 48211',
      // Automatic answers: the length of the order number, and its comparison.
      'action-112 Add',
      'action-112 Add 1',
      'action-112 Add 2',
      'action-112 Add 1',
      'action-112 Completed',
      'instance-112 finished',
      'instance-121 pending (late)',
      'action-121 Started (late)',
      'action-121 Add 8 (late)',
      'action-121 Started (late)',
      'action-121 Add Peeters (late)',
      'action-121 Completed (late)',
      'instance-121 finished (late)',
      'a-102 WAITING',
      'action unlink',
    ]);
    const written = [...chatService.messages.values()].filter(({ to }) => to === hanna.id);
    expect(written.map(({ body }) => body.message)).toEqual(['Between us: thank you', 'I am late']);
  });

  await test.step('Carla takes the phone, and sees and hears only her own', async () => {
    expect(notifications.shown).toEqual([]);
    await signInToChat(page, carla);
    await expect(chat.line('Dana Visser')).toBeVisible();
    await planLeg(services, 'leg-3', { name: 'For Ben only' });
    chatService.send(hanna.id, ben.id, 'For Ben only');
    chatService.send(dispatcherId, carla.id, 'For Carla');
    await expect(chat.line('Dana Visser')).toContainText('For Carla');
    await expect(chat.line(hanna.name)).toHaveCount(0);
    await expect(schedule.popup).toBeHidden();
    await chat.startChatWith(hanna.name);
    await expect(page.getByText('Let’s start chatting')).toBeVisible();
    await expect(chat.field).toHaveValue('');
    await chat.goBack();
    await schedule.open();
    await expect(schedule.text('Trips (9)')).toBeVisible();
    await expect(schedule.legs.first()).toContainText('0/3 activities');
    await openHistory();
    await expect(history.activities.first()).toBeVisible();
    await expect(page.getByText('CD-102', { exact: true })).toBeHidden();
  });

  await test.step('nor does she hear of what the device still gets for him', async () => {
    const driving = { driveState: 'driving', timestamp: new Date().toISOString() };
    await notifications.push(fleetPush({ detailType: 'drive.state.changed', detail: driving, detailHeader }));
    await notifications.setVisibility('hidden');
    const detail = { event: 'updated', tripId: 'trip-2', legId: 'leg-3' };
    const event = { detailType: 'scheduled.trip.updated', detail, detailHeader };
    await notifications.push(eventPush(event, 'Trip', 'For Ben only'));
    await notifications.push(chatPush('m-1', hanna.id, ben.id));
    await comesToRest(page);
    expect(JSON.stringify(notifications.shown)).not.toContain(ben.id);
    await notifications.setVisibility('visible');
    await expect(history.activities.first()).toBeVisible();
    await expect(page.getByTestId('drivingAlert')).toBeHidden();
  });

  await test.step('what stays on the phone is filed under Ben', async () => {
    const device = await readDevice(page);
    const ofTheDay = /pay rise|Between us|I am late|Never sent|For Ben only|ramp 4|by Ghent|Peeters/;
    expect(device.savedState).toContain('For Carla');
    expect(device.savedState).not.toMatch(ofTheDay);
    expect(device.logs).toContain('"msgBody":"..."');
    expect(device.logs).not.toMatch(/pay rise|Between us|I am late|Never sent|For Ben only|"Changed"/);
    expect(device.files).toEqual([]);
    expect(tablesThatHold(device, ofTheDay)).toContain('messagingv2.db messages');
    expect(tablesThatHold(device, ofTheDay, ({ user }) => user === ben.id)).toEqual([]);
  });
});
