import { ActivitiesPage } from './pages/ActivitiesPage';
import { WorkflowPage } from './pages/WorkflowPage';
import { setNetwork } from './support/network';
import { reopenApp } from './support/reopenApp';
import { closingArrives, reportsOf } from './support/reports';
import { startWork } from './support/startWork';
import { expect, test } from './support/test';

test('a driver whose saved workflows cannot be read goes on with his shift, also in a dead spot', async ({
  page,
  services,
}) => {
  await startWork(page);
  await closingArrives(services);
  await setNetwork(page, false);
  services.switches.arrived = [];
  await page.addInitScript(() => {
    const { get } = IDBObjectStore.prototype;
    IDBObjectStore.prototype.get = function (key) {
      if (/^root\/questionPath\/[ab]$/.test(String(key))) return get.call(this, 'nothing that was saved');
      return get.call(this, key);
    };
  });
  await reopenApp(page);

  await new ActivitiesPage(page).start('Loading');
  await new WorkflowPage(page).type('Order number', '1234');
  await setNetwork(page, true);
  await expect.poll(() => reportsOf(services).at(-1)?.url).toBe('/v1/actions/questionpathfeedback');
  // The shift does not begin a second time.
  const started = reportsOf(services).filter(({ url }) => url === '/v1/actions');
  expect(started).toMatchObject([{ body: { actionId: '1003' } }]);
});
