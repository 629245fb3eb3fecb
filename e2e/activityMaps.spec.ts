/*
 * Follows activities from the lists to the map and back, on good and on missing data, code and
 * network. The first test produces its own drives, and the others look at the history of a driver
 * with a vehicle. Many steps wait with `comesToRestOn` before they go on, since a marker moves on
 * the screen as long as the map does. What the service answers is changed through
 * `services.switches`, and the requests it got are read there too.
 */
import { mapStyle } from '../services/map/mapStyle';
import { ActivitiesPage } from './pages/ActivitiesPage';
import { HistoryPage } from './pages/HistoryPage';
import { LogbookPage } from './pages/LogbookPage';
import { MapPage } from './pages/MapPage';
import { WorkflowPage } from './pages/WorkflowPage';
import { setNetwork } from './support/network';
import { reportsOf } from './support/reports';
import { signInWithVehicle } from './support/signInWithVehicle';
import { startWork } from './support/startWork';
import { expect, test } from './support/test';
import { driveOn, takeTheWheel } from './support/vehicle';

test("a driver's drives and stops are in his list and on his map", async ({ page, services }, {
  project,
}) => {
  // The layouts differ: beside the map, the tablet marks the row in the list, while the other
  // layout has a panel and a way back to the list.
  const isTablet = project.name === 'tablet';
  await takeTheWheel(page);
  await startWork(page);
  const activities = new ActivitiesPage(page);
  const logbook = new LogbookPage(page);
  const map = new MapPage(page);
  // Drives to a new latitude and stands still there. For `drive(2, 52, 52.2)` the latitudes are
  // 52.01, 52.1, 52.2 and 52.2 again.
  const drive = async (minutes: number, from: number, to: number) => {
    // Counted before the drive, so that the wait at its end is for two new reports and not for
    // those of an earlier drive.
    const reported = reportsOf(services).length;
    await driveOn(page, minutes, 15, from + 0.01);
    await driveOn(page, 1, 80, (from + to) / 2);
    await driveOn(page, 20, 0, to);
    await driveOn(page, 1.1, 0, to);
    await expect.poll(() => reportsOf(services).length).toBeGreaterThanOrEqual(reported + 2);
  };
  await drive(2, 52, 52.2);
  await activities.start('Border');
  const workflow = new WorkflowPage(page);
  await workflow.isAsked('Which country do you enter?');
  // Discarding ends the questions but not the activity's place in the logbook: its row is pressed
  // below.
  await workflow.discard();
  await activities.isShown();
  // These 26 * 60 = 1560 minutes put the first drive more than 24 hours back. The logbook shows
  // three drives at first, and two once the period is shortened.
  await drive(26 * 60, 52.2, 51.7);
  await drive(2, 51.7, 51.4);

  await logbook.open();
  await expect(logbook.rows.first()).toContainText('Standstill');
  await expect(logbook.rows.filter({ hasText: 'Driving' })).toHaveCount(3);
  await logbook.rows.filter({ hasText: 'Border' }).first().click();
  const selected = map.map.getByTestId('selectedMarker');
  await map.comesToRestOn(selected);
  await expect(selected).toContainText('Border');

  // Pressing the selected marker again takes the selection away, in the list too.
  await selected.click();
  await expect(logbook.highlighted).toHaveCount(0);
  await page.getByTestId('zoomToAllActivities').click();
  // With everything in view, markers that are close together are drawn as one cluster.
  await map.comesToRestOn(map.clusters.first());
  await map.pins('Standstill').first().click();
  await expect(selected).toContainText('Standstill');
  await expect(isTablet ? logbook.highlighted : page.getByTestId('activityPanel')).toContainText(
    'Standstill',
  );

  await logbook.changeDays('Last 7 days', 'Last 24 hours');
  await expect(selected).toBeHidden();
  // The standstill beside the border was on the day before.
  await expect(map.pins('Border')).toBeVisible();
  await expect(map.clusters).toHaveCount(0);
  if (!isTablet) await map.backToList();
  await expect(logbook.rows.filter({ hasText: 'Driving' })).toHaveCount(2);
});

test('a fleet driver finds an activity on the map and comments on it from a dead spot', async ({
  page,
  services,
}) => {
  await signInWithVehicle(page);
  const history = new HistoryPage(page);
  const map = new MapPage(page);
  await history.activities.filter({ hasText: 'Rest area Hazeldonk' }).click();
  await map.comesToRestOn(map.map.getByTestId('activityMarkerReference'));
  await expect(map.details).toContainText('Rest area Hazeldonk, Breda');

  // The comment is written without a network and has to be sent by the app itself later on.
  await setNetwork(page, false);
  await map.comment('  No room for lorries ');
  await expect(map.details).toContainText('Rest');
  await setNetwork(page, true);
  const updates = () =>
    services.switches.arrived.filter(({ url }) => url === '/v2/api/activity/update').map(({ body }) => body);
  // The whole list is compared, so the comment must arrive exactly once. The spaces around it are
  // gone: "  No room for lorries " becomes "No room for lorries".
  await expect
    .poll(updates)
    .toEqual([{ updateType: 'comments', value: 'No room for lorries', id: expect.stringMatching(/^a-1/) }]);

  await page.getByTestId('BottomSheetClose').click();
  await map.backToList();
  await map.open();
  await expect(map.directionMarks).toHaveCount(4);
  // Waiting and unloading were at the same position.
  await map.clusters.filter({ hasText: '2' }).click();
  // Pressing the cluster brings the map closer, until its two activities have pins of their own.
  await map.comesToRestOn(map.pins('Waiting'));
  await map.pins('Unloading').click();
  await expect(map.details).toContainText('Unloading');

  await page.getByTestId('BottomSheetClose').click();
  await map.backToList();
  await map.open();
  const mark = map.directionMarks.last();
  await map.comesToRestOn(mark);
  await mark.click();
  await expect(map.details).toContainText('71 km');
});

test('the map shows what it can of a poor history, whatever of the map itself is missing', async ({
  page,
  services,
}) => {
  // Collects uncaught errors of the page from the start, so that the last line can show that none
  // of the failures below caused one.
  const errors: Error[] = [];
  page.on('pageerror', (error) => errors.push(error));
  // Takes fractions too: `hoursAgo(2.5)` lies within the activity that began 3 hours ago and ended
  // 2 hours ago.
  const hoursAgo = (hours: number) => new Date(Date.now() - hours * 3_600_000).toISOString();
  const depot = { latitude: 52.09, longitude: 5.12 };
  const activity = (from: number, fields: object) => ({
    udId: `at-${from}`,
    assetId: 'a-102',
    startTime: hoursAgo(from),
    endTime: hoursAgo(from - 1),
    ...fields,
  });
  // A trip with gaps: it has no end, the rest has no position and the drive has no name. Only the
  // loading place and one location are known, and they differ by 0.0002 degrees of longitude.
  const trip = {
    assetId: 'a-102',
    startDate: hoursAgo(4),
    endDate: null,
    data: [
      activity(2, { activityName: 'Rest' }),
      activity(3, { activityType: 'driving' }),
      activity(4, { activityName: 'Loading', startPosition: depot, ...depot }),
    ],
    locations: [{ assetId: 'a-102', positionTime: hoursAgo(2.5), latitude: 52.09, longitude: 5.1202 }],
  };
  // Covers both the worker and the canvas code. The block has to stand before the sign-in, because
  // an idle app fetches this code by itself.
  const mapCode = /\/map\/worker\.js|\/MapCanvas-/;
  await page.route(mapCode, (route) => route.abort());
  await signInWithVehicle(page);
  services.switches.answerWith({ path: '/v3/drivers/', method: 'GET', status: 200, body: { trips: [trip] } });
  services.switches.answerWith({ path: '/map/styles/', status: 500, times: 1 });
  const history = new HistoryPage(page);
  const map = new MapPage(page);
  await history.choosePeriod('Last 7 days');
  await expect(history.activities).toHaveCount(3);

  // The network has gone away before the code of the map was loaded.
  await map.open();
  await expect(page.getByTestId('mapUnavailable')).toBeVisible();
  await page.unroute(mapCode);
  // Nothing is pressed here: the map has to appear by itself once its code can be loaded. The two
  // known positions are enough for one direction mark.
  await expect(map.directionMarks).toHaveCount(1);
  await map.backToList();

  // Now the style can be loaded, but none of its tiles.
  const style = mapStyle('light', `${services.url}/map/{z}/{x}/{y}.pbf`);
  services.switches.answerWith({ path: '/map/styles/', status: 200, body: style });
  services.switches.answerWith({ path: '/map/', status: 404 });
  await history.activities.filter({ hasText: 'Loading' }).click();
  await expect(page.getByText('Natural Earth')).toBeVisible();
  await map.comesToRestOn(map.map.getByTestId('activityMarkerReference'));
  // An activity without a position gets no pin.
  await expect(map.pins('Rest')).toHaveCount(0);
  await page.getByTestId('leftComponent').click();

  // From here on no canvas of this page gets a drawing context, as in a browser that can't draw
  // the map. The details of the activity still have to be shown.
  await page.evaluate(() => {
    HTMLCanvasElement.prototype.getContext = () => null;
  });
  await history.activities.filter({ hasText: 'Loading' }).click();
  await expect(page.getByTestId('mapUnavailable')).toBeVisible();
  await expect(map.details).toContainText('Loading');
  await page.getByTestId('leftComponent').click();
  await expect(history.activities).toHaveCount(3);
  expect(errors).toEqual([]);
});

test('an idle app gets the code of the map, and needs no network for its first map', async ({
  page,
  context,
}) => {
  // The wait begins before the sign-in, or a quick response could be missed.
  const arrived = page.waitForResponse(/\/MapCanvas-/);
  await signInWithVehicle(page);
  // A response is announced before its body is complete, so going offline without this wait could
  // cut the download short.
  await (await arrived).finished();
  await expect(new HistoryPage(page).activities.nth(3)).toBeVisible();
  await context.setOffline(true);
  await setNetwork(page, false);
  const map = new MapPage(page);
  await map.open();
  // Without a marker to press, only the library's worker can find the line at this position.
  const mark = map.directionMarks.last();
  // The place is measured while the mark is at rest and still visible, since a hidden element has
  // no box.
  await map.comesToRestOn(mark);
  const { x, y, width, height } = (await mark.boundingBox())!;
  await page.addStyleTag({ content: '.maplibregl-marker { display: none }' });
  // The line may not be ready to be found at the first press, so press and check are repeated
  // together, with a second for each check.
  await expect(async () => {
    await page.mouse.click(x + width / 2, y + height / 2);
    await expect(map.details).toContainText('71 km', { timeout: 1000 });
  }).toPass();
});
