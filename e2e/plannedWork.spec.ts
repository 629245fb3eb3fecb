import { ActivitiesPage } from './pages/ActivitiesPage';
import { CustomerPage } from './pages/CustomerPage';
import { WorkflowPage } from './pages/WorkflowPage';
import { choosePlace, planWork } from './support/planWork';
import { closingArrives, reportsOf } from './support/reports';
import { startWork } from './support/startWork';
import { expect, test } from './support/test';

test('planned work at a customer is done order by order, with papers, pictures and a signature', async ({
  page,
  services,
}) => {
  test.slow();
  await startWork(page);
  await planWork(page);
  const workflow = new WorkflowPage(page);
  const customer = new CustomerPage(page);
  await new ActivitiesPage(page).start('Arrival');
  await workflow.type('Number of the dock', '4');
  await choosePlace(page);
  // The arrival names the work that follows.
  await workflow.goOn();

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

  services.switches.arrived = [];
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
  await customer.sign();
  await workflow.goOn();
  await workflow.goOn();
  await new ActivitiesPage(page).isShown();

  await closingArrives(services);
  const answers = reportsOf(services).flatMap(({ body }) => (body as Partial<Answers>).entryFeedbacks ?? []);
  expect(answers.map(({ value }) => value)).toEqual(
    expect.arrayContaining(['FLOUR-25', '3', 'P-1', 'Box torn', '4 degrees', 'Signature']),
  );
  // The page and the picture are JPEG, the signature is PNG.
  const uploads = reportsOf(services).flatMap(({ body }) => (body as Partial<Upload>).images ?? []);
  expect(uploads.map(({ imageFile }) => imageFile.slice(0, 4))).toEqual(['/9j/', '/9j/', 'iVBO']);
  expect(Math.min(...uploads.map(({ imageFile }) => imageFile.length))).toBeGreaterThan(1000);

  // The office hears of the product that nobody had planned, and that the place is done.
  const planning = () =>
    services.switches.arrived
      .filter(({ url, status }) => url.startsWith('/v1/api/planning/') && status === 200)
      .map(({ body }) => body);
  await expect
    .poll(planning)
    .toEqual([
      expect.objectContaining({ display: 'YEAST-1', parentPlanningId: 50 }),
      expect.objectContaining({ statuses: [{ planningId: 50, planningIdType: 1, status: 6 }] }),
    ]);
});

interface Answers {
  entryFeedbacks: { value: string }[];
}

interface Upload {
  images: { imageFile: string }[];
}
