import { officePush } from '../../services/realtime/pushes';
import { closingArrives, reportsOf, told } from '../support/reports';
import type { Phone } from './device/Phone';
import { playedPicture } from './native/pictures';
import { expect, test } from './test';

const truck = 12;
const keyboardHeight = 300;

/** Each tab with a text or test id that only its page has. */
const tabs = {
  PlanningModule: 'planningPage',
  Messaging: 'newMessageButton',
  Settings: /^setting-|^languageRow/,
  DriverActivitiesModule: 'Start a new workflow',
};

test('a driver of the older platform works through a day in which the system ends the app', async ({
  phone,
  driver,
  services,
}) => {
  const arrivedAt = (url: string) => services.switches.arrived.filter((request) => request.url === url);

  await test.step('he begins his shift and hears of his trips', async () => {
    services.planning.plansByItself = true;
    await driver.beginsShift();
    await driver.taps('Go to Planning');
  });

  await test.step('every tab opens', async () => {
    for (const [tab, sign] of Object.entries(tabs)) {
      await driver.opensTab(tab);
      await driver.sees(sign);
    }
  });

  await test.step('he and the dispatcher write to each other', async () => {
    const { ServerMsgId } = services.dispatch.write(truck, 'Can you take two more pallets?');
    await driver.taps('Go to message');
    // An unread message would be announced again after the restart.
    await expect.poll(() => told(services, 'read')).toEqual([ServerMsgId]);
    await driver.taps('newMessageButton');
    await driver.taps('selectButton');
    await driver.taps('Marta Jansen');
    await driver.types('messageField', 'Yes, there is room.');
    await driver.taps('sendMessageButton');
    await expect
      .poll(() => JSON.stringify(arrivedAt('/v2/api/messages/send')))
      .toContain('Yes, there is room.');
  });

  await test.step('a picture that he sends in a dead spot outlives the app, and an update of it', async () => {
    phone.setNetwork(false);
    await driver.taps('newMessageButton');
    await driver.taps('selectButton');
    await driver.taps('Workshop');
    await driver.taps('attachButton');
    await driver.taps('Gallery');
    await driver.sees('thumbnail');
    await driver.types('messageField', 'The mirror is cracked.');
    await driver.taps('sendMessageButton');
    await driver.sees('newMessageButton');
    phone.updateApp();
    phone.open();
    await driver.opensTab('Messaging');
    await driver.sees('The mirror is cracked.');
    const pictures = () =>
      phone.screen
        .shown()
        .flatMap(([{ props }]) => [props.source as { uri?: string } | { uri?: string }[] | undefined].flat())
        .flatMap((source) => (source?.uri?.startsWith('file:') ? phone.hasFile(source.uri) : []));
    await expect.poll(pictures).toEqual([true]);
    phone.setNetwork(true);
    await expect
      .poll(() =>
        arrivedAt('/v2/api/messages/send')
          .map(({ body }) => body)
          .at(-1),
      )
      .toMatchObject({
        message: { txt: 'The mirror is cracked.' },
        attachments: [{ imageFile: playedPicture }],
      });
    await driver.opensTab('DriverActivitiesModule');
  });

  await test.step('the keyboard leaves the way on free', async () => {
    await driver.taps('Loading');
    await driver.sees('Order number');
    phone.showKeyboard(keyboardHeight);
    await expect.poll(() => driver.roomBelow('confirmActionButton')).toBeGreaterThanOrEqual(keyboardHeight);
    expect(await driver.roomBelow('confirmActionButton')).toBeLessThan(keyboardHeight + 24);
    phone.showKeyboard(0);
  });

  await test.step('a workflow goes on after a restart', async () => {
    await driver.answers('Order number', '1234');
    await driver.sees('What do you load?');
    await expect.poll(() => JSON.stringify(reportsOf(services))).toContain('"value":"1234"');
    phone.kill();
    phone.open();
    await driver.chooses('What do you load?', 'That was all');
    await driver.chooses('Is the load sealed?', 'No');
    await driver.taps('Confirm');
    await driver.sees('Start a new workflow');
    await closingArrives(services);
  });

  await test.step('positions start the app without a screen, and the office hears of the drive', async () => {
    expect(phone.tracking).toHaveProperty('foregroundService');
    phone.kill();
    const reported = reportsOf(services).length;
    await driveOff(phone);
    expect(phone.tracking).toMatchObject({ timeInterval: 2000 });
    await expect.poll(() => reportsOf(services).length).toBeGreaterThan(reported);
  });

  await test.step('opened after that process has died too, the app has its foreground service again', async () => {
    expect(phone.tracking).not.toHaveProperty('foregroundService');
    phone.kill();
    phone.open();
    await driver.sees("You can't select a new activity while you are driving");
    await expect.poll(() => phone.tracking).toHaveProperty('foregroundService');
  });
});

async function driveOff(phone: Phone): Promise<void> {
  const start = Date.now();
  for (const [step, speed] of [0, 5, 20, 20].entries()) {
    await phone.reportPosition(start + step * 60_000, 52.09 + step * 0.005, speed);
  }
}

test('pushes of the office reach a driver whose app does not run', async ({ phone, driver, services }) => {
  await driver.beginsShift();
  await driver.sees('Start a new workflow');
  await closingArrives(services);
  await expect
    .poll(() => [...services.realTime.pushTokens.values()].flatMap((tokens) => [...tokens]))
    .toContain('played-push-token');

  /** On Android the app has to create the notification itself, and the system ends it right after that. */
  const push = async (category: string, title: string, text: string) => {
    phone.kill();
    if (phone.os === 'ios') phone.receiveAlert(category, title, text);
    else await phone.receivePush(officePush(category, title, text));
    phone.kill();
    expect(phone.notifications.shown).toEqual([text]);
  };

  await test.step('a tap opens its page', async () => {
    await push('MESSAGING', 'New Message', 'Call the office');
    await phone.answerNotification('Call the office');
    await driver.sees(tabs.Messaging);
  });

  await test.step('so does its first button', async () => {
    await push('PLANNING', 'New Planning Update', 'One more stop');
    await phone.answerNotification('One more stop', 'Go to Planning');
    await driver.sees(tabs.PlanningModule);
    await expect.poll(() => phone.notifications.shown).toEqual([]);
  });

  await test.step('the last one takes it away, without a screen', async () => {
    await push('MESSAGING', 'New Message', 'Never mind');
    await phone.answerNotification('Never mind', 'Cancel');
    expect([phone.appState, phone.notifications.shown]).toEqual(['background', []]);
  });

  await test.step('the one between them reads it aloud', async () => {
    await push('MESSAGING', 'New Message', 'Gate 4 is closed');
    await phone.answerNotification('Gate 4 is closed', 'Read out Loud');
    await driver.sees('readOutLoudDialog');
    await expect.poll(() => phone.spoken).toEqual(['Gate 4 is closed']);
  });
});
