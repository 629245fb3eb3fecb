/*
 * Measures how long the map takes from the tap to its last frame, in the app and on a page that
 * has only the map library. Both pages belong to one browser context, so the script from
 * noteDrawing runs in each of them and records the times under the same name. The rounds alternate
 * between the two pages, and untilDrawn reads the recorded times after either tap. The result is
 * the ratio of the medians.
 */
import { type BrowserContext, chromium, type Page } from '@playwright/test';
import { HistoryPage } from '~/e2e/pages/HistoryPage';
import { MapPage } from '~/e2e/pages/MapPage';
import { findBrowser } from '~/e2e/support/findBrowser';
import { signInWithVehicle } from '~/e2e/support/signInWithVehicle';
import { startServices } from '~/services/startServices';
import { median } from './support/median';
import { openApp } from './support/openApp';
import { weekOfWork } from './support/weekOfWork';

const rounds = 7;

/** The time from the tap to the last frame of the map, with a week of 10,000 positions and 500 activities. */
export async function benchMap(): Promise<{ name: string; ratio: number; limit: number }[]> {
  const services = await startServices();
  const browser = await chromium.launch(await findBrowser());
  try {
    const trips = weekOfWork(10_000);
    const context = await openApp(browser, services);
    // Has to be added before the pages are opened, because an init script runs only in documents
    // that load afterwards. It must replace drawElements before a map starts to draw.
    await context.addInitScript(noteDrawing);
    const app = await context.newPage();
    await signInWithVehicle(app);
    services.switches.answerWith({ path: '/v3/drivers/', method: 'GET', status: 200, body: { trips } });
    const history = new HistoryPage(app);
    await history.choosePeriod('Last 7 days');
    // The map may be opened only when the week is in the list; otherwise the first round would
    // include loading the history.
    await history.activities.filter({ hasText: 'Driving - 7 km' }).first().waitFor();
    const map = new MapPage(app);
    const bare = await openBareMap(context, trips);

    const times = { app: [] as number[], bare: [] as number[] };
    for (let round = 0; round < rounds; round++) {
      // A browser holds back the frames of a page in the background, so the page to be measured
      // must be in front.
      await app.bringToFront();
      times.app.push(await untilDrawn(app, () => map.open()));
      const counts = await map.clusters.allTextContents();
      if (counts.length === 0) throw new Error('The week is not on the map');
      await map.backToList();
      // When the list is shown again, it reloads the history.
      await app.waitForTimeout(2000);
      await bare.bringToFront();
      times.bare.push(await untilDrawn(bare, () => bare.getByText('draw').click()));
      // Each draw creates a new map, so the old one is removed outside the measured time and every
      // round starts without one.
      await bare.getByText('remove').click();
    }
    const name = 'A week of 10,000 positions and 500 activities on the map, to the bare map library';
    return [{ name, ratio: median(times.app) / median(times.bare), limit: 1.5 }];
  } finally {
    await browser.close();
    await services.stop();
  }
}

/** Runs in the page. Records the time of the tap, and of the last drawing with WebGL. */
function noteDrawing(): void {
  const noted = { tapped: 0, drawn: 0 };
  Object.assign(window, { noted });
  // Listens in the capture phase, so the time is taken before the handlers of the page run.
  // Setting drawn to 0 discards the frames of the round before.
  window.addEventListener('click', () => Object.assign(noted, { tapped: performance.now(), drawn: 0 }), true);
  // The original method is kept and still called with the same receiver and values, so the map is
  // drawn as usual.
  const { drawElements } = WebGL2RenderingContext.prototype;
  WebGL2RenderingContext.prototype.drawElements = function (...values) {
    noted.drawn = performance.now();
    drawElements.apply(this, values);
  };
}

async function untilDrawn(page: Page, tap: () => Promise<void>): Promise<number> {
  await tap();
  // The drawing counts as finished after two seconds without a new frame. That wait is not part of
  // the result: with a tap at 10,000 and the last frame at 10,850 the function returns 850.
  // Checking every 250 ms, and not on each frame, leaves the page more time to draw.
  await page.waitForFunction('noted.drawn > 0 && performance.now() - noted.drawn > 2000', null, {
    polling: 250,
  });
  return page.evaluate<number>('noted.drawn - noted.tapped');
}

/** Only the map library, with one line and a circle for each activity. */
async function openBareMap(context: BrowserContext, trips: ReturnType<typeof weekOfWork>): Promise<Page> {
  // GeoJSON and the map library put the longitude first.
  const lngLat = ({ longitude, latitude }: { latitude: number; longitude: number }) => [longitude, latitude];
  const line = trips.flatMap(({ locations }) => locations.map(lngLat));
  const points = trips.flatMap(({ data }) => data.map(lngLat));
  // The buttons are reached in the script through their ids, which browsers offer as global names.
  // The coordinates are written into the page as JSON, so drawing needs no request for them.
  const body = `<link rel="stylesheet" href="maplibre-gl.css"><body style="margin: 0">
    <button id="draw">draw</button><button id="remove">remove</button><div id="map" style="height: 680px"></div>
    <script type="module">
      import * as library from './maplibre-gl.mjs';
      const [line, points] = ${JSON.stringify([line, points])};
      const source = (type, coordinates) => ({ type: 'geojson', data: { type, coordinates } });
      let map;
      remove.onclick = () => map.remove();
      draw.onclick = () => {
        const bounds = line.reduce((box, point) => box.extend(point), new library.LngLatBounds());
        map = new library.Map({ container: 'map', bounds, fitBoundsOptions: { padding: 57 }, style: {
          version: 8,
          sources: { line: source('LineString', line), points: source('MultiPoint', points) },
          layers: [
            { id: 'ground', type: 'background', paint: { 'background-color': 'white' } },
            { id: 'line', type: 'line', source: 'line', paint: { 'line-width': 3 } },
            { id: 'points', type: 'circle', source: 'points' },
          ],
        } });
      };
    </script>`;
  const page = await context.newPage();
  // Answers requests below /bare/ without a server: page gives the HTML above, and other names are
  // files of the installed library. The relative links in the HTML resolve to this folder, so the
  // route must exist before the page is opened.
  await context.route('**/bare/*', (route) => {
    const file = new URL(route.request().url()).pathname.replace('/bare/', '');
    if (file === 'page') return route.fulfill({ contentType: 'text/html', body });
    return route.fulfill({ path: `node_modules/maplibre-gl/dist/${file}` });
  });
  await page.goto('/bare/page');
  return page;
}
