import { chatPush, deliveryAnswer } from '../../services/realtime/pushes';
import { ben, carla } from '../support/signInToChat';
import { expect, test } from './test';

/** Each tab, with something that only its page shows. */
const tabs = {
  ScheduleTab: /Utrecht – Antwerp/,
  Conversations: 'conversationButton',
  ServiceTimes: /^serviceTimeCard /,
  EcoReporting: /^ecoTrip /,
  Settings: 'setting-ProfileScreen',
  ActivityNavigator: 'Timeline',
};

/** A tab, what is tapped there, and what that brings. */
const deeperPages = [
  ['ScheduleTab', tabs.ScheduleTab, 'startFinishLegButton'],
  ['Conversations', tabs.Conversations, 'chatMessage'],
  ['EcoReporting', tabs.EcoReporting, 'leftComponent'],
  ['Settings', 'setting-ServiceTimeSetting', /^dashboardItem-/],
  ['Settings', 'setting-ProfileScreen', /Ben Carter/],
] as const;

test('a fleet driver works through a day in which the system ends the app', async ({
  phone,
  driver,
  services,
}) => {
  await test.step('he takes a vehicle', async () => {
    await driver.signsIn(ben.login, ben.password);
    await driver.taps('selectManually');
    await driver.taps(`vehicle-${ben.vehicle}`);
  });

  await test.step('every tab opens', async () => {
    for (const [tab, sign] of Object.entries(tabs)) {
      await driver.opensTab(tab);
      await driver.sees(sign);
    }
  });

  await test.step('so do the pages behind them', async () => {
    for (const [tab, entry, sign] of deeperPages) {
      await driver.opensTab(tab);
      await driver.taps(entry);
      await driver.sees(sign);
      await driver.taps('leftComponent');
    }
    await driver.opensTab('ActivityNavigator');
  });

  await test.step('he starts an activity, which is still there after a restart', async () => {
    await driver.taps('Add activity');
    await driver.taps('Waiting');
    await driver.sees(/Waiting started/);
    await expect
      .poll(() =>
        services.switches.arrived.filter(
          ({ url, method }) => method === 'POST' && url.endsWith('/activities'),
        ),
      )
      .toMatchObject([{ body: { activityDefinitionName: 'WAITING' }, answered: true }]);
    phone.kill();
    phone.open();
    await driver.sees('Waiting');
  });

  await test.step('an earlier one is on the map', async () => {
    await driver.taps('Unloading');
    await expect
      .poll(() =>
        phone.screen
          .shown()
          .map(([{ type }]) => type)
          .join(),
      )
      .toMatch(/MLRN\w*MapView/);
  });

  await test.step('a message starts the app without a screen, and a tap on it opens the conversation', async () => {
    const text = 'Is dock 4 free?';
    services.switches.answerWith({
      path: '/chat/users/delivered',
      status: 200,
      body: deliveryAnswer('m-1', carla.name, text),
    });
    phone.kill();
    await phone.receivePush(chatPush('m-1', carla.id, ben.id));
    phone.kill();
    await phone.answerNotification(`${carla.name}: ${text}`);
    await driver.sees(carla.name);
  });

  await test.step('he answers', async () => {
    await driver.types('messageTextField', 'It is.');
    await driver.taps('sendMessageButton');
    await expect.poll(() => services.chat.between(ben.id, carla.id).at(-1)?.body.message).toBe('It is.');
  });
});
