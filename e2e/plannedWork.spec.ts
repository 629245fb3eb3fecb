/*
 * Drives the app through planned working days while the test plays the office, which changes,
 * withdraws and replaces trips and places. Page objects do the driver's taps, and services holds
 * both the planning the app loads and the reports it sends. Three of the tests compare these
 * reports, in order, with entries built by reportsBy. The office's changes travel apart from the
 * clicks, so a step that depends on one first waits until it shows. loadAtWarehouse answers one
 * long workflow and lets its caller act in the middle of it.
 */
import type { Page } from '@playwright/test';
import vehicleSettings from '../services/data/vehicleSettings.json';
import { demoDay } from '../services/planning/demoDay';
import type { RunningServices } from '../services/startServices';
import { CustomerPage } from './pages/CustomerPage';
import { PlanningPage } from './pages/PlanningPage';
import { ProfileCard } from './pages/ProfileCard';
import { WorkflowPage } from './pages/WorkflowPage';
import { setNetwork } from './support/network';
import {
  boxTruck,
  collectEmpties,
  planningReports,
  signAndConfirm,
  startPlannedDay,
  tractor,
} from './support/plannedWork';
import { reopenApp } from './support/reopenApp';
import { closingArrives, reportsOf } from './support/reports';
import { beginShift, linkVehicle } from './support/startWork';
import { expect, test } from './support/test';
import { tooWide } from './support/tooWide';

const [notBegun, started, finished] = [0, 4, 6];

/** The reports of a vehicle with all their fields. */
const reportsBy = (vehicleId: number) => ({
  // vehicleTransferId may be any number, as the tests can't know it beforehand. The list must hold
  // exactly one status, so two changes sent together in one report would not match.
  status: (planningId: number, status: number) => ({
    vehicleId,
    vehicleTransferId: expect.any(Number),
    statuses: [{ planningId, planningIdType: 1, status }],
  }),
  ofTrip: (planningId: number, actionId: number) => ({ vehicleId, planningId, planningIdType: 1, actionId }),
  // The time must be UTC in the form that toISOString gives. A local time with an offset such as
  // +02:00 fails for lack of the Z.
  ofPlace: (planningId: number, actionId: number) => ({
    vehicleId,
    planningId,
    planningIdType: 1,
    actionId,
    createTimeStamp: expect.stringMatching(/^\d{4}-\d\d-\d\dT[\d:.]+Z$/),
  }),
});

test('a trip is done in its fixed order, while the office changes one place and withdraws another', async ({
  page,
  services,
}) => {
  const planning = await startPlannedDay(page, services, boxTruck);
  await expect(planning.text('Planned trips (2)')).toBeVisible();
  await expect(planning.text('Planned places (1)')).toBeVisible();
  await planning.trip(40).click();

  await test.step('the information has a link and a document', async () => {
    await expect(planning.text('Keep the load dry')).toBeVisible();
    await new CustomerPage(page).openLink('Traffic in Flanders', 'https://corvanta.test/traffic');
    // The wait for the new tab begins before the click and is awaited after it. Begun later, it
    // could miss a tab that opens at once.
    const isOpened = page.context().waitForEvent('page');
    await planning.text('Trip sheet').click();
    await (await isOpened).close();
    await expect(page.getByTestId('icon_file-download-done')).toBeVisible();
  });

  await test.step('the map shows the places by their letters', async () => {
    await planning.openMap();
    for (const [id, letter] of [
      [50, 'A'],
      [60, 'B'],
      [65, 'C'],
    ] as const)
      await expect(planning.pin(id)).toHaveText(letter);
    await planning.closeMap();
  });

  await planning.openTab('Places (0 / 3)');
  await expect(planning.text('Trip needs to be started before you can start activities.')).toBeVisible();
  await expect(planning.buttonOf(50)).toBeDisabled();
  await planning.startTrip();
  await expect(planning.buttonOf(50)).toBeEnabled();
  await expect(planning.buttonOf(60)).toBeDisabled();
  await expect(planning.tripButton).toBeDisabled();

  await planning.openPlace(50);
  await planning.openTab('Jobs (2)');
  await planning.text('Order 51').click();
  await planning.openTab('Products (1)');
  await expect(planning.text('8 sacks of 25 kg. Keep dry')).toBeVisible();
  await planning.goBack();
  await planning.startPlace(120_510);
  // The callback runs while the workflow of place 50 is open, so both changes reach the app in the
  // middle of its work. Place 60 goes unbegun, which turns the count from 0 / 3 into 1 / 2.
  await loadAtWarehouse(page, services, () => {
    services.planning.changePlace(boxTruck.id, 65, { Displaytext: 'Bakery Mechelen, back door' });
    services.planning.withdrawPlace(boxTruck.id, 60);
  });

  await planning.openList();
  await planning.trip(40).click();
  await planning.openTab('Places (1 / 2)');
  await expect(planning.place(50)).toContainText('Done');
  await expect(planning.place(60)).toHaveCount(0);
  await expect(planning.place(65)).toContainText('Bakery Mechelen, back door');
  await planning.startPlace(120_590, 65);
  await collectEmpties(page);
  await planning.stopTrip();
  await expect(planning.text('Planned trips (1)')).toBeVisible();

  const { status, ofTrip, ofPlace } = reportsBy(boxTruck.id);
  // Polled because the last reports may arrive after the screen has changed. toEqual compares the
  // whole list, so a missing, additional or swapped report fails. The entry with a parent is the
  // unplanned product from loadAtWarehouse, which has to be reported before place 50 is finished.
  await expect
    .poll(() => planningReports(services))
    .toEqual([
      status(40, started),
      ofTrip(40, 1201),
      status(50, started),
      ofPlace(50, 1007),
      {
        vehicleId: boxTruck.id,
        planningLevelId: expect.any(Number),
        vehiclePlanningId: expect.any(Number),
        parentPlanningId: 50,
        parentPlanningIdType: 1,
        actionId: 0,
        display: 'YEAST-1',
        location: { validPosition: 0, heading: 0 },
      },
      status(50, finished),
      status(65, started),
      ofPlace(65, 1011),
      status(65, finished),
      status(40, finished),
      ofTrip(40, 1202),
    ]);
});

test('a trip in free order goes on through a dead spot and an app that is closed at a place', async ({
  page,
  services,
}) => {
  const planning = await startPlannedDay(page, services, tractor);
  const workflow = new WorkflowPage(page);
  await planning.trip(40).click();
  await planning.openTab('Places (0 / 3)');
  await planning.startTrip();

  // Place 50 is opened only up to its question and cancelled, which must leave no report. Place 60
  // is really begun, so its discard has to be reported too: started, 1008, then notBegun.
  await test.step('a place that is begun and discarded counts as not begun', async () => {
    await planning.buttonOf(50).click();
    await planning.cancel();
    await planning.startPlace(120_505, 60);
    await workflow.isAsked('Which order do you begin with?');
    await workflow.discard();
    await expect(planning.buttonOf(60)).toHaveText('Start Activity');
  });

  services.planning.withdrawPlace(tractor.id, 50);
  services.planning.changePlace(tractor.id, 60, { Displaytext: 'Market Antwerp, hall 2' });
  // Both changes must have arrived before the network goes, or the app would enter the dead spot
  // with the old planning and a count of three places.
  await expect(planning.place(60)).toContainText('Market Antwerp, hall 2');
  await expect(planning.text('Places (0 / 2)')).toBeVisible();

  await setNetwork(page, false);
  await planning.startPlace(120_560, 65);
  await workflow.type('How many crates?', '20');
  await workflow.isAsked('Let the customer sign');
  // The app restarts without a network, so the begun place can come only from what it has stored
  // itself. Place 65 stays Busy and blocks 60, although the order is free.
  await reopenApp(page);
  await workflow.saveAndLeave();
  await planning.openList();
  await expect(planning.trip(40)).toContainText('Busy');
  await planning.trip(40).click();
  await planning.openTab('Places (0 / 2)');
  await expect(planning.place(65)).toContainText('Busy');
  await expect(planning.buttonOf(60)).toBeDisabled();
  await planning.buttonOf(65).getByText('Workflow').click();
  await signAndConfirm(page);
  await expect(planning.text('Places (1 / 2)')).toBeVisible();

  // When the network is back, the app loads the planning. The old statuses in it must not undo the driver's work.
  const syncs = () => services.switches.arrived.filter(({ url }) => url.endsWith('syncplanning')).length;
  // Counted before the restart, so that a later request for the planning raises the number. None
  // can arrive while the network is off, so the poll has to stand after it is switched on.
  const syncsBefore = syncs();
  await reopenApp(page);
  await planning.openList();
  await expect(planning.trip(40)).toContainText('1 of 2 places done');
  await setNetwork(page, true);
  await expect.poll(syncs).toBeGreaterThan(syncsBefore);
  // The new text is a mark: once it shows, the app has taken in a planning from after the dead
  // spot, and only then does it prove something that 65 is still Done.
  services.planning.changePlace(tractor.id, 60, { Displaytext: 'Market Antwerp, closed' });
  await planning.trip(40).click();
  await planning.openTab(/^Places/);
  await expect(planning.place(60)).toContainText('closed');
  await expect(planning.place(65)).toContainText('Done');
  services.planning.withdrawPlace(tractor.id, 60);
  await planning.stopTrip();

  await test.step('the free place can be done once no trip runs', async () => {
    await planning.startPlace(120_640, 70);
    await workflow.isAsked('How many crates?');
    await workflow.saveAndLeave();
    await planning.buttonOf(70).getByText('Workflow').click();
    await collectEmpties(page);
    await expect(planning.text('Planned trips (1)')).toBeVisible();
    await expect(planning.place(70)).toHaveCount(0);
  });

  const { status, ofTrip, ofPlace } = reportsBy(tractor.id);
  // Place 65 was done without a network, yet its reports must stand between the discarded try at
  // 60 and the end of the trip. Place 50 was withdrawn unbegun and has none.
  await expect
    .poll(() => planningReports(services))
    .toEqual([
      status(40, started),
      ofTrip(40, 1201),
      status(60, started),
      ofPlace(60, 1008),
      status(60, notBegun),
      status(65, started),
      ofPlace(65, 1011),
      status(65, finished),
      status(40, finished),
      ofTrip(40, 1202),
      status(70, started),
      ofPlace(70, 1011),
      status(70, finished),
    ]);
});

test('the office takes back a trip that was started by mistake, and none of whose start it has yet to hear', async ({
  page,
  services,
}) => {
  const planning = await startPlannedDay(page, services);
  // Publishes the demo day again with a new text on each trip and the rest unchanged, so its trips
  // count as not begun. The text tells the test when the app shows this planning.
  const planAnew = (Displaytext: string) => {
    const { Trips, ...others } = demoDay(services.url);
    services.planning.plan(boxTruck.id, {
      ...others,
      Trips: Trips.map((trip) => ({ ...trip, Displaytext })),
    });
  };
  await planning.trip(40).click();
  await planning.startTrip();
  // These are the trip's status and its action 1201. Only when both have arrived does the office
  // know of the start, so a planning without it then means that the start is taken back.
  await expect.poll(() => planningReports(services)).toHaveLength(2);
  planAnew('Not before noon');
  await expect(planning.text('Not before noon').first()).toBeVisible();
  await expect(planning.tripButton).toHaveText('Start Trip');
  await planning.openList();
  await planning.trip(41).click();
  await expect(planning.tripButton).toBeEnabled();

  // From here the office's planning still gets to the app, but the reports of the app don't get
  // out. The planning can't know that trip 41 was started, and must not undo it.
  await setNetwork(page, 'silent');
  await planning.startTrip();
  planAnew('At once');
  await expect(planning.text('At once').first()).toBeVisible();
  await expect(planning.tripButton).toHaveText('Stop Trip');
  expect(planningReports(services)).toHaveLength(2);
  const questions = () => services.switches.arrived.filter(({ url }) => url.endsWith('syncplanning')).length;
  const questionsBefore = questions();
  await setNetwork(page, true);
  await expect.poll(questions).toBeGreaterThan(questionsBefore);
  const { status, ofTrip } = reportsBy(boxTruck.id);
  // Read at once, without a poll: when the app asks for the planning, the reports of the start
  // must already be there, or the answer could take the trip back. slice(2) leaves out the two of
  // trip 40.
  expect(planningReports(services).slice(2)).toEqual([status(41, started), ofTrip(41, 1201)]);
  services.planning.changePlace(boxTruck.id, 80, { Displaytext: 'Terminal Waalhaven, quay 7' });
  await planning.openTab(/^Places/);
  await expect(planning.place(80)).toContainText('quay 7');
  await expect(planning.tripButton).toHaveText('Stop Trip');
});

test('a long word in what the office writes makes no page wider than the screen', async ({
  page,
  services,
}) => {
  const planning = await startPlannedDay(page, services);
  // 19 letters six times make one word of 114, without a space at which a line could break.
  const word = 'Rampennummernschild'.repeat(6);
  const name = <Item extends object>(items: readonly Item[]) =>
    items.map((item) => ({ ...item, Displaytext: word, Comment: word }));
  const { Trips, Places, Jobs, Products } = demoDay(services.url);
  services.planning.plan(boxTruck.id, {
    Trips: name(Trips),
    Places: name(Places),
    Jobs: name(Jobs),
    Products: name(Products),
  });
  // Measured before this text shows, the page could pass with its former short names.
  await expect(planning.text(word).first()).toBeVisible();
  const fits = () => expect.poll(() => tooWide(page)).toEqual([]);
  await fits();
  await planning.trip(40).click();
  await fits();
  await planning.startTrip();
  // A ratio of 1 asks for the whole label inside the viewport, so the long name may not push out
  // even a part of it.
  await expect(planning.text('Busy')).toBeInViewport({ ratio: 1 });
  await planning.openTab(/^Places/);
  await page.getByTestId('infoPreview').last().click();
  await fits();
  await planning.openPlace(50);
  await planning.openTab(/^Jobs/);
  await fits();
});

/** Loads order by order, and answers every kind of planned question. */
async function loadAtWarehouse(page: Page, services: RunningServices, meanwhile: () => void): Promise<void> {
  // Expects the workflow of place 50 to stand at its first question. The calls below wait for one
  // question after another, so they have to keep the order of the workflow.
  const workflow = new WorkflowPage(page);
  const customer = new CustomerPage(page);
  await workflow.choose('Which order do you begin with?', 'Order 51');
  await workflow.isAsked('Remarks on this order');
  await workflow.goOn();
  for (const [order, product] of [
    ['Order 51', 'FLOUR-25'],
    ['Order 52', 'SUGAR-10'],
  ] as const) {
    await workflow.choose('Which order?', order);
    await workflow.choose('Which product?', product);
    await workflow.type('How many did you load?', '8');
  }

  meanwhile();
  await workflow.isAsked('Scan products');
  await customer.typeBarcodeOfProduct('FLOUR-25');
  await customer.addUnplannedProduct('YEAST-1');
  await workflow.goOn();
  await workflow.isAsked('Count the pallets');
  await customer.countPallets(0, 3);
  await customer.addPalletWithBarcode('Special pallets', 'P-1');
  await workflow.goOn();
  await workflow.choose('Did anything go wrong?', 'Yes');
  await workflow.isAsked('Were there problems?');
  await customer.tick('Damaged goods', 'Box torn');
  await workflow.goOn();
  await workflow.choose('Is there more to report?', 'Yes');
  await workflow.isAsked('Anything to add?');
  await customer.tick('Temperature of the load', '4 degrees');
  await workflow.goOn();
  await workflow.isAsked('Scan the waybill');
  // One screenshot serves as both the scanned page and the photo. Playwright takes it as a PNG by
  // default, while both uploads must be JPEG, so it has to be converted on the way.
  const picture = await page.screenshot();
  await customer.scanPage('Waybill', picture);
  await workflow.goOn();
  await workflow.isAsked('Photograph the load');
  await workflow.addPicture(picture);
  await customer.turnPicture();
  await workflow.goOn();
  await workflow.isAsked('Read the house rules');
  await customer.openLink('House rules', 'https://corvanta.test/rules');
  await workflow.goOn();
  await workflow.isAsked('Hand on the address');
  await customer.tryApp('Route planner');
  await workflow.goOn();
  await workflow.isAsked('Let the customer sign');
  // Also the products that were scanned before the restart are in the summary above the signature.
  await reopenApp(page);
  await expect(page.getByText('1/2 item')).toBeVisible();
  await signAndConfirm(page);

  // The checks below look at the reports once and don't poll, so the closing must have arrived
  // first.
  await closingArrives(services);
  const reports = reportsOf(services).map((report) => JSON.stringify(report));
  // indexOf finds the first equal report, so one at a later index is a repeat: of [a, b, a] the
  // third stays in the list and fails the test. The restart must not send anything twice.
  expect(reports.filter((report, index) => reports.indexOf(report) !== index)).toEqual([]);
  const answers = reportsOf(services).flatMap(({ body }) => (body as Partial<Answers>).entryFeedbacks ?? []);
  expect(answers.map(({ value }) => value)).toEqual(
    expect.arrayContaining(['FLOUR-25', '3', 'P-1', 'Box torn', '4 degrees', 'Signature']),
  );
  // The scanned page and the picture are JPEG files, the signature is a PNG.
  const uploads = reportsOf(services).flatMap(({ body }) => (body as Partial<Upload>).images ?? []);
  // Four base64 characters hold the first three bytes, enough to tell the formats apart. The order
  // is that of the workflow: waybill, photo, signature.
  expect(uploads.map(({ imageFile }) => imageFile.slice(0, 4))).toEqual(['/9j/', '/9j/', 'iVBO']);
  // 1000 base64 characters are 750 bytes, so an image that breaks off soon after its first bytes
  // is found as well.
  expect(Math.min(...uploads.map(({ imageFile }) => imageFile.length))).toBeGreaterThan(1000);
}

interface Answers {
  entryFeedbacks: { value: string }[];
}

interface Upload {
  images: { imageFile: string }[];
}

test('a vehicle with planned work only asks what begins and ends a shift, too', async ({
  page,
  services,
}) => {
  const chosen = {
    ...vehicleSettings,
    krPlyxFunctionalConfigurationSetting_UsageAtWork: '1;0;1;0;0;0;0;0;1',
  };
  // Wraps each value the way the service gives it: { a: '1' } becomes [{ a: { expected: '1' } }].
  // The answer is set before the vehicle is linked, so that the shift begins with these settings.
  const data = [Object.fromEntries(Object.entries(chosen).map(([name, expected]) => [name, { expected }]))];
  services.switches.answerWith({ path: '/v1/drivers/me/settings', status: 200, body: { data } });
  await linkVehicle(page);
  await beginShift(page);
  await new PlanningPage(page).openList();
  // toBeHidden also passes for an element that isn't there yet, so the planning list has to be
  // open first.
  await expect(page.getByTestId('bottomNavigationDriverActivitiesModule')).toBeHidden();

  const profile = new ProfileCard(page);
  await profile.open();
  await profile.signOut();
  await new WorkflowPage(page).isAsked('Odometer at the end of your shift');
});
