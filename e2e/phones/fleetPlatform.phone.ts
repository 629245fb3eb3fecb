import { dispatcherId, plannerId } from '../../services/chat/Organisation';
import { ben, carla } from '../support/signInToChat';
import { Driver } from './Driver';
import { tapMessageOfCarla } from './tapMessageOfCarla';
import { expect, test } from './test';

/** Each tab with a text or test id that only its page has. */
const tabs = {
  ScheduleTab: /Utrecht – Antwerp/,
  Conversations: 'conversationButton',
  ServiceTimes: /^serviceTimeCard /,
  EcoReporting: /^ecoTrip /,
  Settings: 'setting-ProfileScreen',
  ActivityNavigator: 'Timeline',
};

/** A tab, an element to tap on it, and an element of the page that opens. */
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
    await tapMessageOfCarla(phone, services);
    await driver.sees(carla.name);
  });

  await test.step('he answers', async () => {
    await driver.types('messageTextField', 'It is.');
    await driver.taps('sendMessageButton');
    await expect.poll(() => services.chat.between(ben.id, carla.id).at(-1)?.body.message).toBe('It is.');
  });
});

test('a fleet driver works through a trip and writes to a colleague, in a dead spot in which the app is ended', async ({
  phone,
  driver,
  services,
}) => {
  const confirms = async (step: string) => {
    await driver.sees(step);
    await driver.taps('startFinishMissionButton-0');
    await driver.taps('startFinishActionConfirmBtn');
  };
  const opensTrip = async () => {
    await driver.opensTab('ScheduleTab');
    await driver.taps(tabs.ScheduleTab);
    await driver.taps(/^Activities \(/);
  };
  await driver.signsIn(ben.login, ben.password);
  await driver.taps('selectManually');
  await driver.taps(`vehicle-${ben.vehicle}`);
  await driver.opensTab('Conversations');
  await driver.sees('Dana Visser');

  await test.step('he starts the trip, couples, and looks at the load', async () => {
    await opensTrip();
    await driver.taps('startFinishLegButton');
    await driver.taps('modalStartFinishButton');
    await confirms('Activities (0/3)');
    await confirms('In progress');
    await driver.sees('Activities (1/3)');
    await driver.taps('Load');
    await driver.taps('Orders (2)');
    await driver.taps('48211 Dairy');
    await driver.taps('Load carrier (3)');
    await driver.taps('Euro pallet 2');
    await driver.sees('Young cheese, 48 wheels, 590 kg.');
    await driver.taps('leftComponent');
    await driver.sees('Euro pallet 1');
    await driver.taps('leftComponent');
  });

  await test.step('the network goes in the workflow of the loading, which goes on after a restart', async () => {
    await driver.taps('startFinishActionButton');
    await driver.taps('startFinishActionConfirmBtn');
    await driver.answers('Order number', '48211');
    await driver.sees('What do you load?');
    phone.setNetwork(false);
    phone.kill();
    phone.open();
    await opensTrip();
    await driver.taps('Resume');
    await driver.chooses('What do you load?', 'That was all');
    await driver.chooses('Is the load sealed?', 'No');
    await driver.taps('Confirm');
    await confirms('In progress');
    await driver.sees('Activities (2/3)');
  });

  await test.step('he writes, and sends a picture', async () => {
    await driver.opensTab('Conversations');
    await driver.taps('Dana Visser');
    await driver.types('messageTextField', 'Loaded.');
    await driver.taps('sendMessageButton');
    await driver.sees('messageTextField', ([{ props }]) => !props.text);
    await driver.taps('attachmentIcon');
    await driver.taps('Gallery');
    await driver.sees('imagePager');
    await driver.types('messageTextField', 'The seal');
    await driver.taps('sendMessageButton');
    await driver.sees('The seal');
  });

  await test.step('after an update of the app the picture is still there, the network is back, and all arrives', async () => {
    phone.updateApp();
    phone.open();
    await driver.opensTab('Conversations');
    await driver.taps('Dana Visser');
    await driver.sees('The seal');
    await driver.taps('leftComponent');
    phone.setNetwork(true);
    const written = () => services.chat.between(ben.id, dispatcherId).filter(({ from }) => from === ben.id);
    await expect
      .poll(() =>
        written()
          .slice(-2)
          .map(({ body }) => body.media?.caption ?? body.message),
      )
      .toEqual(['Loaded.', 'The seal']);
    // A step that was being sent when the app ended arrives twice.
    const steps = () =>
      services.switches.arrived
        .filter(({ url }) => url.endsWith('/feedback'))
        .map(({ url, body }) => {
          const { status, entryOperation, value } = body as Record<string, string | null>;
          return status ? `${url.split('/').at(-2)} ${status}` : value || entryOperation;
        });
    await expect.poll(() => steps().at(-1)).toBe('instance-112 finished');
    expect([...new Set(steps())]).toEqual([
      'leg-1 pending',
      'instance-111 pending',
      'Started',
      'instance-111 finished',
      'instance-112 pending',
      ...['48211', 'Add', '1', '2', 'Completed'],
      'instance-112 finished',
    ]);
  });

  await test.step('the planner writes, and he opens her message', async () => {
    await driver.opensTab('Conversations');
    await driver.sees('conversationList');
    // Not to the dispatcher, who would answer the driver's message himself.
    services.chat.send(plannerId, ben.id, 'Thank you, drive safely.');
    await driver.taps('Thank you, drive safely.');
    await driver.sees('messageTextField');
    await driver.sees('Thank you, drive safely.');
  });
});

test('what a driver has received and written on one device stands on his other one too', async ({
  phone,
  driver,
  secondPhone,
  services,
}) => {
  const tablet = new Driver(secondPhone);
  await driver.signsIn(ben.login, ben.password);
  await driver.taps('selectManually');
  await driver.taps(`vehicle-${ben.vehicle}`);
  // On the other device the driver is already linked.
  await tablet.signsIn(ben.login, ben.password);
  for (const hand of [driver, tablet]) {
    await hand.opensTab('Conversations');
    await hand.sees('Sofia Lindqvist');
  }
  phone.kill();

  services.chat.send(plannerId, ben.id, 'Can you start at five?');
  await tablet.taps('Can you start at five?');
  await tablet.types('messageTextField', 'I can.');
  await tablet.taps('sendMessageButton');
  await expect.poll(() => services.chat.between(ben.id, plannerId).at(-1)?.body.message).toBe('I can.');
  services.chat.send(plannerId, ben.id, 'Thank you!');
  await tablet.sees('Thank you!');

  phone.open();
  await driver.opensTab('Conversations');
  await driver.taps('Thank you!');
  for (const text of ['Can you start at five?', 'I can.', 'Thank you!']) await driver.sees(text);
});
