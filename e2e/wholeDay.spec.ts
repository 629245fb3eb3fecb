import { readFileSync } from 'node:fs';
import { officePush } from '../services/realtime/pushes';
import type { RunningServices } from '../services/startServices';
import { ActivitiesPage } from './pages/ActivitiesPage';
import { LinkVehiclePage } from './pages/LinkVehiclePage';
import { LogbookPage } from './pages/LogbookPage';
import { MessagesPage } from './pages/MessagesPage';
import { Notifications } from './pages/Notifications';
import { SignInPage } from './pages/SignInPage';
import { WorkflowPage } from './pages/WorkflowPage';
import { endShift } from './support/endShift';
import { setNetwork } from './support/network';
import { boxTruck, planningReports, signAndConfirm, startPlannedDay, tractor } from './support/plannedWork';
import { readDevice, tablesThatHold } from './support/readDevice';
import { reopenApp } from './support/reopenApp';
import { carla } from './support/signInToChat';
import { beginShift } from './support/startWork';
import { expect, test } from './support/test';
import { driveOn, takeTheWheel } from './support/vehicle';
import { comesToRest } from './support/watchApp';
import { waveAway } from './support/waveAway';

const [bakery, market, warehouse] = [65, 60, 50];
const [notBegun, started, finished] = [0, 4, 6];

/** The bodies of the requests to this address that the office has accepted, in their order. */
const takenAt = <Body>({ switches }: RunningServices, path: string) =>
  switches.arrived
    .filter(({ url, status }) => url === path && status === 200)
    .map(({ body }) => body as Body);

test('a whole day on the older platform, and the next driver finds nothing of it', async ({
  page,
  services,
}) => {
  const { dispatch, planning: office, realTime } = services;
  const activities = new ActivitiesPage(page);
  const workflow = new WorkflowPage(page);
  const messages = new MessagesPage(page);
  const notifications = await Notifications.of(page);
  const turnTo = (module: string) => page.getByTestId(`bottomNavigation${module}`).click();
  await takeTheWheel(page);
  await waveAway(page.getByTestId('whatHappensCancelButton'));

  const planning = await test.step('Anna begins her shift, her trip and its first place', async () => {
    const planned = await startPlannedDay(page, services, tractor);
    await notifications.giveToken('the-phone');
    await expect.poll(() => realTime.pushTokens.get('veh-34-b')?.has('the-phone')).toBe(true);
    await planned.trip(40).click();
    await planned.openTab(/^Places/);
    await planned.startTrip();
    await planned.startPlace(120_560, bakery);
    return planned;
  });

  await test.step('a message and a changed trip arrive while she types an answer', async () => {
    await workflow.isAsked('How many crates?');
    await workflow.field.fill('47');
    office.changePlace(tractor.id, market, { Displaytext: 'Market Antwerp, hall 2' });
    const written = dispatch.write(tractor.id, 'Take the blue crates too');
    await messages.newMessageDialog.getByText('Go to message').click();
    await expect(messages.bubble('blue crates')).toBeVisible();
    await expect.poll(() => written.Status).toBe('READ');
    await turnTo('PlanningModule');
    await expect(planning.place(market)).toContainText('hall 2');
    await planning.buttonOf(bakery).getByText('Workflow').click();
    await expect(workflow.field).toHaveValue('47');
    await workflow.goOn();
    await workflow.isAsked('Let the customer sign');
  });

  const departure = await test.step('the vehicle drives off, and the workflow has to wait', async () => {
    const time = await driveOn(page, 2, 15, 52.1);
    await driveOn(page, 1, 80, 52.2);
    await page.getByRole('button', { name: 'Got it!' }).click();
    await expect(planning.buttonOf(bakery)).toBeDisabled();
    return time;
  });

  const arrival = await test.step('the network goes, she stops, and the app is ended', async () => {
    await comesToRest(page);
    await setNetwork(page, false);
    await waveAway(page.getByTestId('incompleteWorkflowPopupCloseBtn'));
    dispatch.write(tractor.id, 'Ghent is off');
    office.withdrawPlace(tractor.id, warehouse);
    const time = await driveOn(page, 30, 0, 52.8);
    await driveOn(page, 1.1, 0, 52.8);
    await expect(planning.buttonOf(bakery)).toBeEnabled();
    await reopenApp(page);
    await signAndConfirm(page);
    return time;
  });

  await test.step('she writes without network, and both sides catch up when it is back', async () => {
    await messages.open();
    await messages.write('The crates are torn');
    await messages.chooseAddressee('Marta Jansen');
    await messages.attach(readFileSync('assets/icon.png'), 'Gallery');
    await messages.send();
    await expect(messages.bubble('are torn')).toContainText('Sending');
    await setNetwork(page, true);
    await expect(messages.bubble('are torn').getByTestId('textBubbleDelivered')).toBeVisible();
    await expect(messages.bubble(/./)).toHaveCount(3);
    await expect(messages.bubble('Ghent is off')).toBeVisible();
    await waveAway(messages.newMessageDialog.getByText('Cancel'));
    await messages.write('Never sent');
    await page.getByTestId('messageList').click({ position: { x: 200, y: 60 } });

    await planning.openList();
    await planning.trip(40).click();
    await planning.openTab('Places (1 / 2)');
    await expect(planning.place(bakery)).toContainText('Done');
  });

  await test.step('her shift ends in the middle of the next place', async () => {
    await planning.startPlace(120_600, market);
    await workflow.isAsked('Which order do you begin with?');
    await workflow.saveAndLeave();
    await turnTo('DriverActivitiesModule');
    await notifications.pushInBackground(officePush('ACTIVITIES', 'News', 'Take a break'), 'Take a break');
    await notifications.setVisibility('visible');
    await endShift(page);
    await expect(new SignInPage(page).button).toBeVisible();
  });

  await test.step('the office has all of it, once and in order', async () => {
    const begun = takenAt<Begun>(services, '/v1/actions');
    const fromBakery = begun.slice(begun.findIndex(({ actionId }) => actionId === '1011'));
    expect(fromBakery).toMatchObject([
      { actionId: '1011', odoMeter: 120_560 },
      { actionId: '1104' },
      { actionId: '1', creationTimestamp: departure },
      { actionId: '1011', creationTimestamp: arrival },
      { actionId: '1008', odoMeter: 120_600 },
      { actionId: '1104' },
      { actionId: '1102' },
      { actionId: '4' },
    ]);
    const closed = takenAt<Closed>(services, '/v1/actions/closequestionpath');
    expect(closed.map(({ action, reason }) => [action.id, reason])).toEqual([
      ['1101', 'ClosedByDriver'],
      ['1011', 'ClosedByDriver'],
      ['1008', 'CanceledByDriver'],
      ['1102', 'ClosedByDriver'],
    ]);
    const answers = takenAt<Answers>(services, '/v1/actions/questionpathfeedback')
      .flatMap(({ entryFeedbacks }) => entryFeedbacks.map(({ value }) => value))
      .filter((value) => ['120500', '47', '120700'].includes(value));
    expect(answers).toEqual(['120500', '47', '120700']);
    expect(takenAt(services, '/v1/actions/docscans/upload')).toHaveLength(1);
    const statuses = (planningReports(services) as Statuses[]).flatMap(({ statuses: all = [] }) => all);
    expect(statuses.map(({ planningId, status }) => [planningId, status])).toEqual([
      [40, started],
      [bakery, started],
      [bakery, finished],
      [market, started],
      [market, notBegun],
    ]);
    expect(takenAt(services, '/v2/api/messages/send')).toMatchObject([
      { message: { txt: 'The crates are torn' }, attachments: [{ imageType: 1 }] },
      { message: { txt: expect.stringContaining('Shift ended after 200') } },
    ]);
  });

  await test.step('Carla takes the phone to another vehicle, and sees and hears only that', async () => {
    await expect.poll(() => notifications.shown).toEqual([]);
    await expect.poll(() => realTime.pushTokens.get('veh-34-b')?.has('the-phone')).toBeFalsy();
    office.plansByItself = false;
    await new SignInPage(page).signIn(carla.login, carla.password);
    await page.getByTestId('environment-v1').click();
    await page.getByTestId('continue').click();
    await page.getByRole('button', { name: 'Proceed' }).click();
    await new LinkVehiclePage(page).link(boxTruck.code);
    await beginShift(page, () => expect(workflow.field).toHaveValue(''));
    await activities.isShown();
    await expect(page.getByText('No open workflow.')).toBeVisible();

    await messages.open();
    office.changePlace(tractor.id, market, { Displaytext: 'Market Antwerp, hall 3' });
    dispatch.write(tractor.id, 'For the tractor');
    dispatch.write(boxTruck.id, 'For the box truck');
    await expect(messages.bubble(/./)).toHaveText([/For the box truck/]);
    await planning.openList();
    await expect(planning.text('No planning items received yet')).toBeVisible();
    await turnTo('DriverActivitiesModule');
    const logbook = new LogbookPage(page);
    await logbook.open();
    await expect(logbook.rows).toHaveText([/Standstill/]);
    await messages.open();
    await messages.showField();
    await expect(messages.field).toHaveValue('');
  });

  await test.step('what stays on the phone is filed under Anna or her vehicle', async () => {
    const device = await readDevice(page);
    const ofTheDay = /blue crates|are torn|Ghent|Mechelen|Never sent|For the tractor|iVBORw0KGgo|\/9j\//;
    const herOdometer = '120700';
    expect(device.savedState).toContain('For the box truck');
    expect(device.savedState).not.toContain(herOdometer);
    expect(JSON.stringify(notifications.shown)).not.toMatch(ofTheDay);
    expect(device.savedState).not.toMatch(ofTheDay);
    expect(device.logs).toContain('"Text":"..."');
    expect(device.logs).not.toMatch(
      /blue crates|are torn|Ghent is off|Never sent|For the tractor|Take a break/,
    );
    // The picture belongs to a message that is kept for the vehicle.
    expect(device.files).toEqual([expect.stringMatching(/textmessages\/.+\.jpg$/)]);
    expect(tablesThatHold(device, ofTheDay)).toEqual(['messaging.db messages']);
    expect(tablesThatHold(device, ofTheDay, ({ vehicleId }) => vehicleId === tractor.id)).toEqual([]);
    expect(tablesThatHold(device, /anna@/, ({ userId }) => userId === 'auth0|anna@corvanta.test')).toEqual(
      [],
    );
  });
});

interface Begun {
  actionId: string;
}

interface Closed {
  action: { id: string };
  reason: string;
}

interface Answers {
  entryFeedbacks: { value: string }[];
}

interface Statuses {
  statuses?: { planningId: number; status: number }[];
}
