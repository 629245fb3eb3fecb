import { reportsOf } from '../support/reports';
import { expect, test } from './test';

const minute = 60_000;

test('a drive counts whole when the driver leaves the app closed, and so does his rest', async ({
  phone,
  driver,
  services,
}) => {
  await driver.beginsShift();
  await driver.sees('Start a new workflow');
  let time = phone.now();
  let kilometres = 0;
  const goes = async (minutes: number, kph: number, step = 2) => {
    for (const end = time + minutes * minute; time < end; ) {
      time += step * minute;
      kilometres += (kph * step) / 60;
      await phone.reportPosition(time, 52.09 + kilometres / 111.277, kph / 3.6);
    }
    return new Date(time).toISOString();
  };
  await goes(2, 0);

  const drives = [];
  for (let drive = 1; drive <= 2; drive++) {
    phone.kill();
    const start = await goes(1, 72, 1);
    await goes(30, 72);
    const stop = await goes(0.1, 0, 0.1);
    await goes(60, 0, 5);
    drives.push([1, start], [2, stop]);
  }
  const atRest = phone.tracking;
  const activities = () =>
    reportsOf(services).flatMap(({ url, body }) => {
      const { actionId, creationTimestamp } = body as { actionId?: string; creationTimestamp?: string };
      return url === '/v1/actions' ? [[Number(actionId), creationTimestamp]] : [];
    });
  phone.open();
  await expect.poll(() => activities().slice(-drives.length)).toEqual(drives);
  // More frequent positions would use up the battery at night.
  expect(atRest).toMatchObject({ timeInterval: 50_000 });
});
