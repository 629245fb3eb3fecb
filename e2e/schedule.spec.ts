/*
 * Plays a fleet driver's trips in the browser and compares what he sees, and what the office
 * receives, with what his steps should cause. The builders at the top describe expected requests,
 * and feedbackOf turns the ones recorded in services.switches.arrived into the same shape, so that
 * whole lists can be compared in order. openSchedule, beginTrip and openLongList bring the app to
 * a known state first. Tests that cut the network note how many reports have arrived before, and
 * look only at those that follow.
 */
import { isDeepStrictEqual } from 'node:util';
import type { Page } from '@playwright/test';
import type { TimedReport } from '@/core/bff/timedReports';
import { workflowIds } from '../services/instructionsets/workflows';
import type { RunningServices } from '../services/startServices';
import { SchedulePage } from './pages/SchedulePage';
import { WorkflowPage } from './pages/WorkflowPage';
import { planLeg } from './support/changeServices';
import { takeTheClock } from './support/letTimePass';
import { setNetwork } from './support/network';
import { reopenApp } from './support/reopenApp';
import { signInWithVehicle } from './support/signInWithVehicle';
import { expect, test } from './support/test';
import { tooWide } from './support/tooWide';
import { comesToRest, withoutHurry } from './support/watchApp';

const firstLeg = 'Utrecht – Antwerp';
const who = { driverId: 'drv-2002', assetId: 'a-102' };
const location = { x: 5.12, y: 52.09, validity: 'Valid' };
/**
 * A report that goes out directly carries no time of its own, while one sent afterwards carries
 * the moment of the step as an ISO string in UTC. The builders spread one of these two into the
 * body.
 */
const atOnce = { isOfflineFeedback: false, offlineFeedbackTime: null };
const late = { isOfflineFeedback: true, offlineFeedbackTime: expect.stringMatching(/^\d{4}-.*Z$/) };

/**
 * The path is fixed to the first leg. A test that starts another leg keeps this body and replaces
 * the request, as is done for leg-2.
 */
const ofLeg = (status: string, time: object) => ({
  request: 'PUT /v2/trips/trip-1/legs/leg-1/feedback',
  body: { ...who, status, ...time, location },
});
/**
 * The mission is taken from the first two digits of the action: '112' gives mission-11 and
 * instance-112.
 */
const ofAction = (action: string, status: string, time: object) => ({
  request: `PUT /v2/trips/trip-1/legs/leg-1/missions/mission-${action.slice(0, 2)}/actions/instance-${action}/feedback`,
  body: { ...who, status, location, ...time },
});
const ofWorkflow = (id: string, action: string, time: object, fields: object) => ({
  request: `POST /v2/workflows/${id}/feedback`,
  body: { sessionId: `action-${action}`, location, ...time, ...fields },
});
/**
 * Start and answers name the driver and the vehicle, the completion does not. Since toEqual allows
 * no additional properties, a completion that carried them would fail.
 */
const started = { ...who, entryOperation: 'Started', entryId: 0, value: '', feedbackIndex: 0 };
const completed = { entryOperation: 'Completed' };
const answer = (feedbackIndex: number, value: unknown) => ({
  ...who,
  entryOperation: 'Add',
  entryId: expect.any(Number),
  feedbackIndex,
  value,
});

/** The reports about the trips that the office has accepted, in their order. */
const feedbackOf = ({ switches }: RunningServices) =>
  switches.arrived
    .filter(({ url, status }) => url.endsWith('/feedback') && status === 200)
    .map(({ method, url, body }) => ({ request: `${method} ${url}`, body }));

/** A fleet driver takes a vehicle and opens his trips. */
async function openSchedule(page: Page): Promise<SchedulePage> {
  await signInWithVehicle(page);
  const schedule = new SchedulePage(page);
  await schedule.open();
  return schedule;
}

/** Also does the first activity of a trip, which has no workflow. */
async function beginTrip(page: Page): Promise<SchedulePage> {
  const schedule = await openSchedule(page);
  await schedule.openActivities(firstLeg);
  await schedule.confirmLeg('Start');
  await schedule.confirmAction('Start');
  await schedule.confirmAction('Finish');
  return schedule;
}

/**
 * Three answers lead to five reports, because two more are automatic: the driver's own have the
 * indexes 0, 3 and 4. The confirmation is left to the caller.
 */
async function answerLoading(workflow: WorkflowPage): Promise<void> {
  await workflow.type('Order number', '48211');
  await workflow.choose('What do you load?', 'That was all');
  await workflow.choose('Is the load sealed?', 'No');
}

/** The second and third answers are automatic: the length of the order number, and its comparison. */
const loadingAnswers = ['48211', null, '1', '2', '1'].map((value, index) => answer(index, value));

test('a driver works through a trip, and the office hears of every step', async ({ page, services }) => {
  const schedule = await openSchedule(page);
  const workflow = new WorkflowPage(page);
  await expect(schedule.text('Trips (9)')).toBeVisible();
  // The heading counts all nine trips from the beginning, but the list holds just the first seven
  // until its end is reached.
  await schedule.scrollToEnd();
  await expect(schedule.legs).toHaveCount(9);

  await schedule.leg('Antwerp – Utrecht').click();
  await expect(schedule.text(/until you finish off the previous one of same trip/)).toBeVisible();
  await expect(schedule.legButton).toBeDisabled();
  await schedule.goBack();

  await schedule.openActivities(firstLeg);
  await expect(schedule.stopButton).toBeDisabled();
  await schedule.confirmLeg('Start');
  await schedule.confirmAction('Start');
  await schedule.confirmAction('Finish');

  await schedule.openAction('Load');
  await schedule.openTab(/^Orders \(2\)/);
  await schedule.text('48211 Dairy').click();
  await schedule.openTab(/^Load carrier \(3\)/);
  await schedule.text('Euro pallet 2').click();
  await expect(schedule.text('Young cheese, 48 wheels, 590 kg.')).toBeVisible();
  await schedule.goBack();
  await expect(schedule.text('Euro pallet 1')).toBeVisible();
  await schedule.goBack();
  await schedule.confirmAction('Start', schedule.actionButton);
  await answerLoading(workflow);
  await workflow.confirm();
  await schedule.confirmAction('Finish', schedule.actionButton);

  await expect(schedule.text('Activities (2/3)')).toBeVisible();
  await expect(schedule.text('Completed')).toBeVisible();
  await schedule.confirmAction('Start');
  await workflow.type('Pallets delivered', '8');
  await workflow.type('Received by', 'Peeters');
  await workflow.confirm();
  await schedule.confirmAction('Finish');
  // Finishing the last activity also ends the leg: it leaves the list, nine becomes eight, and the
  // driver confirms no finish for the leg itself. Accordingly the expected reports end with action
  // 121.
  await expect(schedule.text('Trips (8)')).toBeVisible();
  await expect(schedule.leg(firstLeg)).toHaveCount(0);

  // The whole list is compared, so a missing, doubled or misplaced report fails. Polling is needed
  // because a report may arrive after the page has moved on. Action 111 asks nothing, yet one
  // workflow start is expected for it, without answers or completion.
  await expect
    .poll(() => feedbackOf(services))
    .toEqual([
      ofLeg('pending', atOnce),
      ofAction('111', 'pending', atOnce),
      ofWorkflow('00000000-0000-0000-0000-000000000000', '111', atOnce, started),
      ofAction('111', 'finished', atOnce),
      ofAction('112', 'pending', atOnce),
      ...[started, ...loadingAnswers, completed].map((step) =>
        ofWorkflow(workflowIds.load, '112', atOnce, step),
      ),
      ofAction('112', 'finished', atOnce),
      ofAction('121', 'pending', atOnce),
      ...[started, answer(0, '8'), answer(1, 'Peeters'), completed].map((step) =>
        ofWorkflow(workflowIds.delivery, '121', atOnce, step),
      ),
      ofAction('121', 'finished', atOnce),
    ]);
});

/** Opens a list that has a further page. */
async function openLongList(page: Page, { switches }: RunningServices): Promise<SchedulePage> {
  const schedule = await openSchedule(page);
  await expect(schedule.legs).toHaveCount(7);
  // The app must be at rest before the record is emptied, or a request from opening the list could
  // be counted as one for a further page.
  await comesToRest(page);
  switches.arrived = [];
  return schedule;
}

/** The pages that the app has asked for since then, by where they begin. */
const pagesAsked = ({ switches }: RunningServices) =>
  switches.arrived.flatMap(({ url }) => /\/legs\?.*offset=(\d+)/.exec(url)?.[1] ?? []);

test('a backend that is away at the end of a long list is asked once, and after a pause for all of it', async ({
  page,
  services,
}) => {
  const schedule = await openLongList(page, services);
  services.switches.answerWith({ path: '/v3/drivers/drv-2002/legs', status: 503 });
  await withoutHurry(page, async () => {
    await schedule.scrollToEnd();
    // Seven legs are loaded, so the next page begins at offset 7. The app then gets time to repeat
    // itself before the exact comparison, which could miss a second request if made at once.
    await expect.poll(() => pagesAsked(services)).toContain('7');
    await comesToRest(page);
    expect(pagesAsked(services)).toEqual(['7']);
    services.switches.answerNormally();
  });
  await expect(schedule.legs).toHaveCount(9);
  // After the pause the list is loaded from its beginning, so offset 0 follows 7. Later requests
  // are cut off, because reaching nine legs may need a further page again.
  expect(pagesAsked(services).slice(0, 2)).toEqual(['7', '0']);
});

test('a further page that is long on its way replaces nothing, and is asked for once', async ({
  page,
  services,
}) => {
  await takeTheClock(page);
  const schedule = await openLongList(page, services);
  // The first page must be there before answers are held. The request for the second then stays
  // open until release is called.
  const release = services.switches.holdAnswers({ path: '/v3/drivers/drv-2002/legs' });
  await schedule.scrollToEnd();
  await expect.poll(() => pagesAsked(services)).toContain('7');
  // Six seconds pass on the page's clock while the answer is held. No loader may take the place of
  // the seven legs, and the check at the end shows that the wait caused no second request.
  await page.clock.fastForward('00:06');
  await expect(page.getByRole('progressbar')).toHaveCount(0);
  release();
  await expect(schedule.legs).toHaveCount(9);
  await comesToRest(page);
  expect(pagesAsked(services)).toEqual(['7']);
});

test('without network and with the app ended at a stop, he finds the trip as he left it', async ({
  page,
  services,
}) => {
  const schedule = await beginTrip(page);
  const workflow = new WorkflowPage(page);
  await schedule.confirmAction('Start');
  await answerLoading(workflow);
  await workflow.confirm();
  // The completion has to arrive before the network goes. Otherwise it would be sent afterwards as
  // a late report, and the count taken next would be too low.
  await expect.poll(() => feedbackOf(services).at(-1)?.body).toMatchObject(completed);
  const before = feedbackOf(services).length;

  await setNetwork(page, false);
  await expect(schedule.text(/The data shown is outdated/)).toBeVisible();
  await schedule.goBack();
  // Just 111 counts here: the workflow of 112 is confirmed, but its action is not finished yet.
  await expect(schedule.leg(firstLeg)).toContainText('1/3 activities');
  await schedule.openActivities(firstLeg);
  await schedule.confirmAction('Finish');
  await expect(schedule.text('Activities (2/3)')).toBeVisible();
  await schedule.confirmAction('Start');
  await workflow.type('Pallets delivered', '8');
  await workflow.isAsked('Received by');

  await reopenApp(page);
  await schedule.open();
  await expect(schedule.leg(firstLeg)).toContainText('In progress');
  await schedule.openActivities(firstLeg);
  await schedule.resume();
  await workflow.type('Received by', 'Peeters');
  await workflow.confirm();
  await schedule.confirmAction('Finish');
  await expect(schedule.text('Trips (8)')).toBeVisible();
  await schedule.openActivities('Antwerp – Utrecht');
  await schedule.confirmLeg('Start');
  await expect(schedule.stopButton).toBeEnabled();
  expect(feedbackOf(services)).toHaveLength(before);

  await setNetwork(page, true);
  // The workflow is started twice, since resuming it after the restart reports a new start. The
  // index goes on with 1, so the answer given earlier is not sent again.
  await expect
    .poll(() => feedbackOf(services).slice(before))
    .toEqual([
      ofAction('112', 'finished', late),
      ofAction('121', 'pending', late),
      ...[started, answer(0, '8'), started, answer(1, 'Peeters'), completed].map((step) =>
        ofWorkflow(workflowIds.delivery, '121', late, step),
      ),
      ofAction('121', 'finished', late),
      { ...ofLeg('pending', late), request: 'PUT /v2/trips/trip-1/legs/leg-2/feedback' },
    ]);
  // The late answers change nothing: the second leg is still running.
  await expect(page.getByText('The data is still syncing with server')).toHaveCount(0);
  await expect(schedule.legButton).toContainText('Finish');
  await schedule.goBack();
  await expect(schedule.legs.first()).toContainText('In progress');
});

test('in a dead spot that the phone has not noticed his work goes on, and the office hears later when he did it', async ({
  page,
  services,
}) => {
  await takeTheClock(page);
  const schedule = await beginTrip(page);
  const workflow = new WorkflowPage(page);
  await expect(schedule.stopButton).toContainText('Start');
  // The driver can continue before his last step has been reported.
  await comesToRest(page);
  const before = feedbackOf(services).length;

  // Unlike false, which the app notices and shows as outdated data, this leaves it believing that
  // it is connected.
  await setNetwork(page, 'silent');
  const now = () => page.evaluate(() => Date.now());
  const pressed = await now();
  await schedule.confirmAction('Start');
  await answerLoading(workflow);
  await workflow.confirm();
  await expect(schedule.stopButton).toContainText('Finish');
  await expect(schedule.stopButton).toBeEnabled();
  // Taken before the clock jumps a minute: a report stamped when it is sent, not when the step was
  // done, would lie after this moment and fail the last check.
  const done = await now();
  expect(feedbackOf(services)).toHaveLength(before);
  await page.clock.fastForward('01:00');

  await setNetwork(page, true);
  // The first report may have been tried as an immediate one before the failure was noticed.
  // Whether that copy arrives is left open, so it is filtered out, and the late one is still
  // required. The comparison with isDeepStrictEqual works because atOnce holds plain values and no
  // matchers.
  const lost = ofAction('112', 'pending', atOnce);
  const reports = () =>
    feedbackOf(services)
      .slice(before)
      .filter((report) => !isDeepStrictEqual(report, lost));
  await expect
    .poll(reports)
    .toEqual([
      ofAction('112', 'pending', late),
      ...[started, ...loadingAnswers, completed].map((step) =>
        ofWorkflow(workflowIds.load, '112', late, step),
      ),
    ]);
  const times = reports().map(({ body }) => Date.parse((body as TimedReport).offlineFeedbackTime ?? ''));
  // toSorted sorts a copy, so this compares the times in order of arrival with the same times in
  // ascending order. Once that holds, checking the first and the last against pressed and done
  // covers those between.
  expect(times).toEqual(times.toSorted((one, other) => one - other));
  expect(times[0]).toBeGreaterThanOrEqual(pressed);
  expect(times.at(-1)).toBeLessThanOrEqual(done);
});

test('the office changes, plans and removes trips meanwhile', async ({ page, services }) => {
  const schedule = await openSchedule(page);
  await expect(schedule.legs.first()).toBeVisible();
  await planLeg(services, 'leg-3', { name: 'Venlo – Rotterdam, ramp 4' });
  await expect(schedule.popup).toContainText('Schedule trip update');
  await schedule.text('Got it').click();
  await expect(schedule.leg('ramp 4')).toContainText('Updated');

  // The office plans two legs at once while the driver looks at another page.
  await schedule.leg(firstLeg).click();
  await expect(schedule.legButton).toBeVisible();
  await planLeg(services, 'leg-20', { name: 'Extra to Breda', firstExecutionTime: '2020-01-01T08:00:00Z' });
  await planLeg(services, 'leg-2', { name: 'Antwerp – Utrecht by Ghent' });
  await expect(schedule.popup).toContainText('Schedule trip update');
  await schedule.text('Go to schedule').click();
  await expect(schedule.leg('Extra to Breda')).toContainText('New');
  await expect(schedule.leg('by Ghent')).toContainText('Updated');

  await schedule.openActivities(firstLeg);
  await planLeg(services, 'leg-1', { name: `${firstLeg} by train` });
  await schedule.text('Cancel').click();
  await expect(schedule.text(`${firstLeg} by train`)).toBeVisible();
  await schedule.openAction('Connect');
  // Without fields planLeg removes the leg. Since the page of the action has lost its subject,
  // Cancel leads back to the list here.
  await planLeg(services, 'leg-1');
  await expect(schedule.popup).toContainText('There is a scheduled trip deleted.');
  await schedule.text('Cancel').click();
  // Nine trips, one added and one removed, make nine again.
  await expect(schedule.text('Trips (9)')).toBeVisible();
  await expect(schedule.leg(firstLeg)).toHaveCount(0);
});

test('a failing list, a bare leg and a broken workflow leave no loader and no lock', async ({
  page,
  services,
}) => {
  const { switches } = services;
  const deviceXml = 'bm90IGEgc3RyZWFt';
  const broken = { id: workflowIds.delivery, versionId: 26, deviceXmlQuestionPathId: 1, deviceXml };
  // This failure happens once, so Reload succeeds, whereas the broken workflow is served until
  // answerNormally is called.
  switches.answerWith({ path: '/v3/drivers/drv-2002/legs', status: 500, times: 1 });
  switches.answerWith({ method: 'GET', path: `/v2/workflows/${broken.id}`, status: 200, body: broken });
  const action = {
    id: 'a',
    instanceId: 'i',
    status: 'created',
    actionType: 'unloading',
    workflowId: broken.id,
  };
  const missions = [
    { id: 'empty', name: 'Nothing to do', status: 'created' },
    { id: 'nowhere', name: 'No place', status: 'created', actions: [action] },
  ];
  await planLeg(services, 'leg-bare', { name: 'No stops' });
  await planLeg(services, 'leg-odd', { name: 'Odd stops', missions });
  // These trips were planned long ago, so there are no events about them.
  services.chat.devices.reset();
  const errors: Error[] = [];
  page.on('pageerror', (error) => errors.push(error));

  const schedule = await openSchedule(page);
  await expect(schedule.text('Something went wrong while trying to fetch trip data.')).toBeVisible();
  await schedule.text('Reload').click();
  await schedule.leg('No stops').click();
  // Just the first PUT is refused. The leg stays unstarted, and the same confirmation can be
  // repeated.
  switches.answerWith({ method: 'PUT', status: 400, times: 1 });
  await schedule.confirmLeg('Start');
  await expect(schedule.text('Something went wrong while trying to update the trip status.')).toBeVisible();
  await schedule.confirmLeg('Start');
  await schedule.confirmLeg('Finish');
  // Nine trips and the two planned here make eleven, less the one just finished.
  await expect(schedule.text('Trips (10)')).toBeVisible();

  await schedule.openActivities('Odd stops');
  await schedule.confirmLeg('Start');
  await expect(schedule.text(/until all necessary data is collected/)).toBeVisible();
  // The missions have no address, so this press must have no effect: the end of the test expects a
  // single page and no error.
  await page.getByRole('button', { name: 'Navigate' }).last().click();
  const start = page.getByTestId('startFinishMissionButton-1');
  await expect(start).toBeDisabled();

  // The office has repaired the workflow.
  switches.answerNormally();
  await schedule.goBack();
  await schedule.openActivities('Odd stops');
  await schedule.confirmAction('Start', start);
  await new WorkflowPage(page).isAsked('Pallets delivered');
  expect(page.context().pages()).toHaveLength(1);
  expect(errors).toEqual([]);
});

test('a long word in what the office writes makes no page wider than the phone', async ({
  page,
  services,
}) => {
  const word = 'Rampennummernschild'.repeat(6);
  const text = { name: word, comment: word };
  const orders = [{ id: 'o', ...text }];
  const action = { id: 'a', instanceId: 'i', status: 'created', activityName: word, comment: word, orders };
  const place = { address: { addressLine: word, city: word } };
  await planLeg(services, 'leg-1', {
    ...text,
    missions: [{ id: 'm', status: 'created', ...text, place, actions: [action] }],
  });
  // Without the event, because the driver knows of the leg already.
  services.chat.devices.reset();

  const schedule = await openSchedule(page);
  const fits = () => expect.poll(() => tooWide(page)).toEqual([]);
  // Each page is awaited by something visible on it before it is measured, since one that is not
  // yet drawn would fit in any case.
  await schedule.leg(word).click();
  await expect(schedule.legButton).toBeVisible();
  await fits();
  await schedule.openTab(/^Activities/);
  await expect(schedule.stopButton).toBeVisible();
  await fits();
  await schedule.openAction(word);
  await schedule.openTab(/^Orders/);
  await expect(schedule.text(word)).toBeVisible();
  await fits();
});
