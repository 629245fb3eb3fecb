/*
 * Compares the eco pages with what the services themselves answer. requestsTo picks the app's
 * requests out of those that arrived, and answerTo repeats the last of them in one page, so the
 * expected trips and rank come from the same question that the app asked. The first test goes on
 * to a restart without network and to a second driver in the same app; the second feeds in a
 * failure and broken measurements.
 */
import type { Page } from '@playwright/test';
import type { EcoTrip } from '../services/driving/ecoTrips';
import type { RunningServices } from '../services/startServices';
import { EcoPage } from './pages/EcoPage';
import { ProfileCard } from './pages/ProfileCard';
import { SignInPage } from './pages/SignInPage';
import { VehiclesPage } from './pages/VehiclesPage';
import { setNetwork } from './support/network';
import { reopenApp } from './support/reopenApp';
import { signInWithVehicle } from './support/signInWithVehicle';
import { expect, test } from './support/test';

/** Marks the requests of the test itself. */
const inOnePage = '&limit=500';

/**
 * The ending tells the test's own requests apart, so that answerTo neither repeats one of them nor
 * adds to the count of pages.
 */
const requestsTo = ({ switches }: RunningServices, path: string) =>
  switches.arrived.map(({ url }) => url).filter((url) => url.startsWith(path) && !url.endsWith(inOnePage));

/** Repeats the app's last request of this kind without pages. */
async function answerTo<Body>(services: RunningServices, path: string): Promise<Body> {
  // Cuts the address off at its limit, or appends one where there is none: ?a=1&limit=10&b=2 and
  // ?a=1 both become ?a=1&limit=500. The app must have asked before, since without a request there
  // is nothing to repeat.
  const request = requestsTo(services, path)
    .at(-1)
    ?.replace(/&limit=.*|$/, inOnePage);
  const answer = await fetch(services.url + request, { headers: { Authorization: 'Bearer road' } });
  return (await answer.json()) as Body;
}

async function openEco(page: Page): Promise<EcoPage> {
  const eco = new EcoPage(page);
  await eco.open();
  return eco;
}

test('a driver looks through his trips and his rank, also without network, and the next driver sees none of it', async ({
  page,
  services,
}) => {
  await signInWithVehicle(page);
  const eco = await openEco(page);
  await eco.trips.first().waitFor();
  // Starts the record afresh, so that the requests for the first range do not count as pages
  // below.
  services.switches.arrived = [];
  await eco.chooseRange('Last 7 days');
  await eco.trips.first().waitFor();
  const { items: week } = await answerTo<{ items: EcoTrip[] }>(services, '/v2/api/trips');
  const [newest, oldest] = [week[0]!, week.at(-1)!];
  await expect(eco.trips.first()).toContainText(
    `(${newest.tripDistance}Km) ${newest.score} %${newest.grade}`,
  );
  await eco.scrollTo(oldest.tripId);
  await expect(eco.trips).toHaveCount(week.length);
  expect(week.length).toBeGreaterThan(20);
  // One request for every ten trips and none twice: 23 trips would take 3. The check above makes
  // sure that there are at least three pages to fetch.
  expect(requestsTo(services, '/v2/api/trips')).toHaveLength(Math.ceil(week.length / 10));

  // The share of the distance in percent, with two decimals: 50 of 163 would read 30.67%.
  const cruiseShare = `${((newest.distanceOnCruiseControl / newest.tripDistance) * 100).toFixed(2)}%`;
  await eco.trips.first().click();
  await expect(eco.details).toContainText(
    `Duration2h 7mTotal distance163 Km License plate${newest.displayName}`,
  );
  await expect(eco.indicator('cruiseControl')).toContainText(cruiseShare);
  await expect(eco.indicator('fuelConsumption')).toContainText(`${newest.averageFuelConsumption}L100Kms`);
  await expect(page.getByTestId('bottomNavigationEcoReporting')).toBeHidden();
  await eco.indicator('Idling').click();
  await expect(page.getByTestId('kpiDetails')).toContainText(
    /Total Idling time[\d.]+ minsTotal trip time2 hrs 7 mins/,
  );
  await page.keyboard.press('Escape');
  await eco.goBack();

  await eco.openTab('Ranking');
  // Waits until a rank is on the page, because answerTo needs the app's request to have been sent.
  // The 42 follows the rank without a gap in the text, so a rank of 7 reads 742.
  await expect(eco.rank).toHaveText(/^\d+42$/);
  const { overallRank } = await answerTo<{ overallRank: { rank: number } }>(services, '/v2/api/rank');
  const rank = `${overallRank.rank}42`;
  await expect(eco.rank).toHaveText(rank);

  await setNetwork(page, false);
  await reopenApp(page);
  await eco.open();
  await expect(page.getByText(/^You are offline/).filter({ visible: true })).toBeVisible();
  await eco.scrollTo(oldest.tripId);
  await page.getByTestId(`ecoTrip ${newest.tripId}`).click();
  await expect(eco.indicator('cruiseControl')).toContainText(cruiseShare);
  await eco.goBack();
  await eco.openTab('Ranking');
  await expect(eco.rank).toHaveText(rank);

  await setNetwork(page, true);
  const profile = new ProfileCard(page);
  await profile.open();
  await profile.signOutOfFleet();
  await fetch(`${services.url}/test/driver`, {
    method: 'POST',
    body: JSON.stringify({ username: 'emma@corvanta.test', features: ['driver-app', 'eco-driver'] }),
  });
  await new SignInPage(page).signIn('emma@corvanta.test', 'Coaches-2024');
  const vehicles = new VehiclesPage(page);
  await vehicles.openList();
  await vehicles.choose('a-102');
  await profile.isReachable();
  // Without network the page can show only what is kept on the device, so anything left from the
  // previous driver would come to light here.
  await setNetwork(page, false);
  await eco.open();
  await eco.openTab('Ranking');
  await expect(eco.empty).toContainText('No data available');
  await eco.openTab('Eco trips');
  await expect(eco.empty).toContainText('No Trips');
  await setNetwork(page, true);
  await expect(eco.trips.first()).toHaveAttribute('data-testid', /^ecoTrip drv-2005-/);
});

test('a failure is told, and trips that were hardly measured show no nonsense', async ({
  page,
  services,
}) => {
  // One failure, then the broken answer: the reload below gets the second.
  services.switches.answerWith({ path: '/v2/api/trips', status: 500, times: 1 });
  // Three entries but two trips, since null is left out. Coasting 2 over a distance of 0 would
  // divide to Infinity and has to read 0.00%; the negative duration has to read as a dash.
  const items = [
    {
      tripId: 'standing',
      tripStartDate: '2024-05-10 08:00:00',
      tripDistance: 0,
      distanceCoasting: 2,
      tripDuration: -5,
      score: null,
    },
    null,
    { tripId: 'odd', tripStartDate: 'yesterday', grade: { letter: 'A' }, score: 'high' },
  ];
  services.switches.answerWith({ path: '/v2/api/trips', status: 200, body: { items } });
  services.switches.answerWith({ path: '/v2/api/rank', status: 200, body: { overallRank: { rank: null } } });
  await signInWithVehicle(page);
  const eco = await openEco(page);
  await expect(eco.empty).toBeHidden();
  await page.getByTestId('ecoReloadButton').click();
  await expect(eco.trips).toHaveCount(2);

  // A locator searches anew at each use, so this one serves for the details and later for the
  // ranking.
  const nonsense = page.getByText(/NaN|undefined|null|Infinity|Invalid/);
  await eco.trips.first().click();
  await expect(eco.indicator('coasting')).toContainText('0.00%');
  await eco.indicator('Idling').click();
  await expect(page.getByTestId('kpiDetails')).toContainText('Total Idling time-Total trip time-');
  await expect(nonsense).toHaveCount(0);
  await page.keyboard.press('Escape');
  await eco.goBack();
  await eco.openTab('Ranking');
  await expect(eco.rank).toHaveText('');
  await expect(nonsense).toHaveCount(0);
  // The phone's back key.
  await page.goBack();
  await expect(page.getByRole('tab', { name: 'Activities' })).toHaveAttribute('aria-selected', 'true');
});
