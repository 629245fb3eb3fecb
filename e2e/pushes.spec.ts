/*
 * Sends pushes to the app while it is open or in the background, and checks the page, text or
 * speech that follows. pushInBackground gives back the notification, which answer taps in the
 * running app and answerAfterEnd in one that has been ended. The first test does this with the
 * office's pushes, the second with events of the fleet platform and chat messages. The steps of a
 * test share one page and build on each other, so their order matters.
 */
import type { Page } from '@playwright/test';
import { dispatcherId } from '../services/chat/Organisation';
import { chatPush, deliveryAnswer, eventPush, fleetPush, officePush } from '../services/realtime/pushes';
import { ActivitiesPage } from './pages/ActivitiesPage';
import { ChatPages } from './pages/ChatPages';
import { HistoryPage } from './pages/HistoryPage';
import { MapPage } from './pages/MapPage';
import { Notifications } from './pages/Notifications';
import { SchedulePage } from './pages/SchedulePage';
import { letTimePass, takeTheClock } from './support/letTimePass';
import { playVoice } from './support/playVoice';
import { signInWithVehicle } from './support/signInWithVehicle';
import { startWork } from './support/startWork';
import { expect, test } from './support/test';

const detailHeader = { userId: 'usr-2002', driverId: 'drv-2002', assetId: 'a-102' };

const isOn = (page: Page, module: string) =>
  expect(page.getByTestId(`bottomNavigation${module}`)).toHaveAttribute('aria-selected', 'true');

test("the office's pushes lead to their pages, also when the app has been ended since", async ({ page }) => {
  const notifications = await Notifications.of(page);
  const spoken = await playVoice(page);
  await takeTheClock(page);
  await startWork(page);
  // The text is both the content of the push and the means to find its notification, so each call
  // in this test uses a different one.
  const news = (category: string, text: string) =>
    notifications.pushInBackground(officePush(category, 'News', text), text);

  await notifications.answer(await news('PLANNING', 'A new trip'));
  await isOn(page, 'PlanningModule');
  await notifications.answer(await news('MESSAGING', 'Gate 4'), 'Go to Messaging');
  await isOn(page, 'Messaging');
  await notifications.answer(await news('ACTIVITIES', 'Take a break'), 'Go to Activities');
  await new ActivitiesPage(page).isShown();
  await notifications.answer(await news('PLANNING', 'Another trip'), 'Cancel');
  // Cancel must close the notification and leave the page as it was. The empty list also shows
  // that the answers before it left nothing behind, which the exact comparison in the next step
  // needs.
  await expect.poll(() => notifications.shown).toEqual([]);
  await isOn(page, 'DriverActivitiesModule');

  await test.step('a reminder, whose button starts the app', async () => {
    // Each try moves the clock on by 180,000 ms, or three minutes, and looks again, so the test
    // need not know when the reminder is due. A second notification beside it would fail the
    // comparison.
    await expect(async () => {
      await letTimePass(page, 180_000);
      expect(notifications.shown.map(({ title }) => title)).toEqual(['Activity unknown']);
    }).toPass();
    // Taken before the app is ended in the next line, so the button of a reminder from the former
    // run must still work in the new one.
    const [reminder] = notifications.shown;
    await notifications.answerAfterEnd(await news('PLANNING', 'A third trip'), 'Go to Planning');
    await isOn(page, 'PlanningModule');
    await notifications.answer(reminder!, 'Go to activities');
    await isOn(page, 'DriverActivitiesModule');
  });

  await notifications.answerAfterEnd(await news('MESSAGING', 'Ramp 7 is free'), 'Read out Loud');
  // The list holds all that was spoken since the start, so it also proves that none of the earlier
  // pushes was read out.
  await expect.poll(() => spoken).toEqual(['Ramp 7 is free']);

  // This notification is not answered: coming back to the app must be enough to find the vehicle
  // given up.
  await news('FORCE LOGOUT', 'Another driver has your vehicle');
  await notifications.setVisibility('visible');
  await expect(page.getByTestId('vehicleItem')).toContainText('12-CVT-1');
});

test("the fleet platform's events change what its driver sees", async ({ page, services }) => {
  const notifications = await Notifications.of(page);
  const history = new HistoryPage(page);
  const chat = new ChatPages(page);
  const map = new MapPage(page);
  const schedule = new SchedulePage(page);
  const send = (detailType: string, detail: object, header = detailHeader) =>
    notifications.push(fleetPush({ detailType, detail, detailHeader: header }));
  const now = () => new Date().toISOString();
  await signInWithVehicle(page);
  await page.getByTestId('bottomNavigationActivityNavigator').click();
  await expect(history.activities.first()).toContainText('Now');

  await test.step('the vehicle drives off', async () => {
    // The detail breaks off and is no valid JSON. Nothing is checked here, but the next event must
    // still be handled as if this one had not come.
    await notifications.push({
      source: 'core.mobilePush',
      detailType: 'driver.activity.changed',
      detail: '{',
    });
    const activity = { activityId: 'act-1', activityType: 'driving', startTime: now() };
    await send('driver.activity.changed', {
      activity,
      position: { latitude: 51.2, longitude: 4.4 },
      mileage: 120_400,
    });
    await expect(history.activities.first()).toContainText('Driving');
    await send('drive.state.changed', { driveState: 'driving', timestamp: now() });
    await expect(page.getByTestId('drivingAlert')).toBeVisible();
    await map.open();
    const drivesWithLine = 4;
    await expect(map.directionMarks).toHaveCount(drivesWithLine);
    for (const lat of [51.21, 51.22, 51.23]) {
      await send('position.registered', { timestamp: now(), lat, lon: 4.4, speed: 80 });
    }
    // The three positions belong to one drive and together add one mark, from 4 to 5, not one for
    // each position.
    await expect(map.directionMarks).toHaveCount(drivesWithLine + 1);
    await map.backToList();
  });

  await test.step('its unit goes off line, and the office corrects the day', async () => {
    await send('comunit.status', { connectedStatus: false });
    await expect(page.getByRole('alert').filter({ hasText: 'The data shown is outdated' })).toBeVisible();
    // 3,600,000 ms are one hour. The drive began only moments ago, so it lies within the corrected
    // time and has to give way to the office's history.
    const from = new Date(Date.now() - 3_600_000).toISOString();
    await send('driver.activity.update', { from, until: now() });
    // The office's history does not contain this drive.
    await expect(history.activities.first()).not.toContainText('Driving');
  });

  await test.step('trips', async () => {
    await schedule.open();
    await expect(schedule.legs.first()).toBeVisible();
    for (const event of ['updated', 'created']) {
      await send(`scheduled.trip.${event}`, { event, tripId: 'trip-1', legId: 'leg-2' });
      await expect(schedule.popup).toBeVisible();
      // The popup is closed each time, so that the next round can't take the old one for its own.
      await schedule.text('Got it').click();
    }
    // Leaves the schedule first, otherwise the check for ScheduleTab at the end would pass without
    // the tap leading anywhere.
    await page.getByTestId('bottomNavigationActivityNavigator').click();
    const detail = { event: 'removed', tripId: 'trip-1', legId: 'leg-1' };
    const push = eventPush(
      { detailType: 'scheduled.trip.removed', detail, detailHeader },
      'Trip',
      'Called off',
    );
    await notifications.answer(await notifications.pushInBackground(push, 'Called off'));
    await expect(schedule.popup).toContainText('There is a scheduled trip deleted.');
    await schedule.text('Got it').click();
    await isOn(page, 'ScheduleTab');
  });

  await test.step('chat messages, tapped while a question is open, and when the app has been ended', async () => {
    // The text doubles as the message's id. The delivery answer has to be ready before the push,
    // and serves one request only, so the second message can't get the text of the first. The
    // message is then put into the chat itself, where the tap must find it.
    const write = async (text: string) => {
      const body = deliveryAnswer(text, 'Dana', text);
      services.switches.answerWith({ path: '/chat/users/delivered', status: 200, body, times: 1 });
      const push = chatPush(text, dispatcherId, 'usr-2002');
      const notification = await notifications.pushInBackground(push, `Dana: ${text}`);
      services.chat.send(dispatcherId, 'usr-2002', text, text);
      return notification;
    };
    const question = page.getByTestId('modalStartFinishButton');
    await schedule.legs.first().click();
    await schedule.legButton.click();
    await expect(question).toBeVisible();
    await notifications.answer(await write('Call me'));
    await expect(chat.message('Call me')).toBeVisible();
    await expect(question).toBeHidden();

    await notifications.answerAfterEnd(await write('Tor 4 ist frei'));
    await expect(chat.message('Tor 4 ist frei')).toBeVisible();
    await chat.goBack();
  });

  await test.step('another language, and another driver in his vehicle', async () => {
    await send('driver.language.update', { driverPreferences: { profile: { driverLanguage: 'de' } } });
    await expect(page.getByRole('tab', { name: 'Aktivitäten' })).toBeVisible();
    // Back to English, because the last check looks for an English sentence.
    await send('driver.language.update', { driverPreferences: { profile: { driverLanguage: 'en' } } });
    await notifications.setVisibility('hidden');
    await send('driver.assetLink.v2', {
      assignmentId: 'asg-1',
      linkEvent: { method: 0 },
      unlinkEvent: { method: 2, serverTime: now() },
    });
    await expect(page.getByText('Vehicle has been assigned to another driver.')).toBeVisible();
  });
});
