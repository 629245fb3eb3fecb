/*
 * Gives the test backend different sets of remaining times and checks the text, colour and filling
 * of the rings that a driver sees for them. The table of expected rings drives a loop over three
 * states. After it the same page is tested without network, with unusable figures, and reopened
 * offline hours later. The parts build on each other: the offline part expects the last state of
 * the loop.
 */
import { lightTheme } from '../component-kit/themes/lightTheme';
import type { RunningServices } from '../services/startServices';
import { type Ring, ServiceTimesPage } from './pages/ServiceTimesPage';
import { setNetwork } from './support/network';
import { reopenApp, reopenAppOfflineAfter } from './support/reopenApp';
import { signInWithVehicle } from './support/signInWithVehicle';
import { expect, test } from './support/test';

const path = '/v2/api/remainingTimes';
const { info: blue, warning: amber, error: red } = lightTheme.ProgressTimerTheme.strokeColorStyle(lightTheme);
/**
 * A ring is its text, its colour or null for none, and how much of it is filled in percent.
 */
const noTime: Ring = ['00:00', null, 0];
const noDays: Ring = ['0', null, 0];
/**
 * Percentages are rounded and stop at 100: with a maximum of 45 hours, 31:00 gives 68.9 and so 69,
 * and 47:30 is full.
 */
const weeklyRests: Ring[] = [
  noTime,
  ['47:30', blue, 100],
  ['31:00', blue, 69],
  ['59:00', blue, 100],
  ['45:00', blue, 100],
];

const drivers: Record<string, Record<'driving' | 'resting', Ring[]>> = {
  fresh: {
    driving: [noTime, noTime, noTime, noTime, ['38:00', blue, 42], noDays, noDays],
    resting: [['00:45', blue, 100], ['11:00', blue, 100], noDays, ...weeklyRests],
  },
  nearLimit: {
    driving: [
      ['04:15', amber, 94],
      ['08:45', amber, 97],
      ['11:00', blue, 85],
      ['55:00', amber, 98],
      ['85:00', blue, 94],
      ['6', amber, 100],
      ['1', blue, 50],
    ],
    resting: [noTime, noTime, ['3', amber, 100], ...weeklyRests],
  },
  overLimit: {
    driving: [
      ['04:45', red, 100],
      ['09:30', red, 100],
      ['13:30', red, 100],
      ['57:00', red, 100],
      ['89:00', amber, 99],
      ['7', red, 100],
      ['3', red, 100],
    ],
    resting: [['00:15', blue, 33], noTime, ['4', red, 100], ...weeklyRests],
  },
};

async function driverIs({ url }: RunningServices, state: string): Promise<void> {
  const answer = await fetch(`${url}/test/remainingTimes`, {
    method: 'POST',
    body: JSON.stringify({ state }),
  });
  expect(answer.ok).toBe(true);
}

test('a driver sees how long he may still drive, and when the figures are old', async ({
  page,
  services,
}) => {
  await signInWithVehicle(page);
  const times = new ServiceTimesPage(page);
  await times.open();
  await times.showsRings([
    ['04:59', blue, 55],
    ['02:58', blue, 66],
    ['00:15', blue, 33],
  ]);
  await times.hint.getByTestId('alertCloseButton').click();

  // overLimit has to stay the last state, because its rings are expected again after the network
  // is cut.
  for (const [state, { driving, resting }] of Object.entries(drivers)) {
    await driverIs(services, state);
    await times.openTab('Resting');
    // Coming back to the page makes the app show the newly set state.
    await times.leaveAndReturn();
    await times.showsRings(resting);
    await times.openTab('Driving');
    await times.showsRings(driving);
  }

  await times.openTab('Resting');
  await expect(times.card('weeklyRestingTimeMinus2')).toContainText('Weekly resting time, Week 2 (Min)');
  await times.card('weeklyRestingTimeMinus2').click();
  await expect(times.detail).toContainText(/Remaining Time14hMaximum45h31:00.*A weekly rest must be taken/);
  await page.keyboard.press('Escape');
  await expect(times.detail).toBeHidden();
  await times.openTab('Driving');

  await setNetwork(page, false);
  await expect(times.banner).toContainText(/You are offline, Last updated [1-9]\d*(s|min) ago\./);
  // The cards are rendered while another page is open, and no answer arrives that would move their rings.
  await reopenApp(page);
  await times.open();
  await times.showsRings(drivers.overLimit!.driving);
  await expect(times.banner).toContainText('You are offline');

  // Negative, huge, missing and wrongly typed figures must end as an empty ring. The exception is
  // 7200 seconds without a goal: the time shows as 02:00, but with no maximum there is no colour
  // or filling.
  const remainingTimes = {
    continuousDriving: { value: -600 },
    dailyDriving: { goal: 32400, value: 1e15 },
    dailyAmplitude: { value: 7200 },
    weeklyDriving: null,
    biweeklyDriving: { goal: 'many', value: {} },
    consecutiveDrivingDays: { goal: 6 },
  };
  services.switches.answerWith({ path, status: 200, body: { data: { remainingTimes } } });
  await setNetwork(page, true);
  await times.showsRings([noTime, noTime, ['02:00', null, 0], noTime, noTime, noDays, noDays]);
  await expect(page.getByText(/NaN|undefined/)).toHaveCount(0);
  await times.openTab('Dashboard');
  await times.showsRings([noTime, noTime, noTime]);
  await expect(times.hint).toBeHidden();

  // 3.5 hours are given in milliseconds. The banner rounds down to 3hr.
  await reopenAppOfflineAfter(page, 3.5 * 3_600_000);
  await times.open();
  await expect(times.banner).toContainText('You are offline, Last updated 3hr ago.');
});
