import { officePush } from '../../services/realtime/pushes';
import type { Phone } from './device/Phone';
import { expect, test } from './test';

const truck = 12;

test('the office still reaches a driver after the system has cut all connections', async ({
  phone,
  driver,
  services,
}) => {
  await driver.beginsShift();
  await driver.sees('Start a new workflow');
  services.dispatch.write(truck, 'Are you on your way?');
  await driver.sees('Are you on your way?');
  await driver.taps('Cancel');
  phone.cutConnections();
  services.dispatch.write(truck, 'Gate 4 is closed.');
  // A message that arrives with the whole list is not quoted in the notice.
  await driver.taps('Go to message');
  await driver.sees('Gate 4 is closed.');
});

test('behind a border the app shows the time of the country', async ({ phone, driver, services }) => {
  await driver.beginsShift();
  await driver.sees('Start a new workflow');
  services.dispatch.write(truck, 'Call me.');
  await driver.taps('Go to message');
  await driver.sees(/^\d\d:\d\d$/);
  const hour = () => Number(/ (\d\d):\d\d /.exec(phone.screen.describe())?.[1]);
  const inUtrecht = hour();
  phone.putAway();
  phone.timeZone = 'Europe/Helsinki';
  phone.open();
  await expect.poll(hour).toBe((inUtrecht + 1) % 24);
});

test('a driver whose screens were closed behind the camera has his picture, can take more, and hears his messages', async ({
  phone,
  driver,
}) => {
  test.skip(phone.os === 'ios', 'An iPhone keeps the screens for as long as the process');
  await driver.beginsShift();
  await driver.opensTab('Messaging');
  await driver.taps('newMessageButton');
  phone.staysInCamera = true;
  await driver.taps('attachButton');
  await driver.taps('Camera');
  await expect.poll(() => phone.isCameraOpen).toBe(true);
  phone.endBehindCamera(() => phone.closeScreens());
  await driver.taps('newMessageButton');
  await driver.sees('thumbnail');
  await driver.taps('thumbnailAddAttachmentButton');
  const pictures = () => phone.screen.shown().filter(([{ props }]) => props.testID === 'thumbnail');
  await expect.poll(() => pictures().length).toBe(2);

  phone.swipeAway();
  await phone.receivePush(officePush('MESSAGING', 'New Message', 'Gate 4 is closed'));
  await phone.answerNotification('Gate 4 is closed', 'Read out Loud');
  await driver.sees('readOutLoudDialog');
  await expect.poll(() => phone.spoken).toEqual(['Gate 4 is closed']);
});

test('a notice that comes while the driver types stands above the keyboard', async ({
  phone,
  driver,
  services,
}) => {
  await driver.beginsShift();
  await driver.taps('Loading');
  await driver.sees('Order number');
  phone.showKeyboard(300);
  services.dispatch.write(truck, 'Call me.');
  await driver.sees('Call me.');
  expect(await driver.roomBelow('Cancel')).toBeGreaterThanOrEqual(300);
});

test('a reminder that beeps ends with the standstill, also when the phone was locked', async ({
  phone,
  driver,
  services,
}) => {
  await driver.beginsShift();
  await driver.sees('Start a new workflow');
  const General = '0;1;1;2;1;1;0;0;1;0;10;1;0;0;0;1';
  services.realTime.publish(truck, { Type: 'Settings', Message: { FunctionalConfig: { General } } });
  await drives(phone, [0, 20, 20, 20, 0, 0, 0, 0, 0, 0]);
  await driver.sees('whatHappensGoToActButton');
  await expect.poll(() => phone.isSounding).toBe(true);
  phone.putAway();
  await drives(phone, [20, 20, 20]);
  phone.open();
  await driver.sees("You can't select a new activity while you are driving");
  expect(phone.isSounding).toBe(false);
});

const metresInDegree = 111_277;

/** Drives for a minute at each of these speeds, in metres per second. */
async function drives(phone: Phone, speeds: readonly number[]): Promise<void> {
  let time = phone.now();
  let latitude = 52.09;
  for (const speed of speeds) {
    await phone.reportPosition(time, latitude, speed);
    time += 60_000;
    latitude += (60 * speed) / metresInDegree;
  }
}
