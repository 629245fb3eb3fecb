/*
 * Plays a driver's day in a browser whose camera shows a film of a barcode label. The launch
 * options write the film before the browser starts and delete it when the worker ends. The test
 * then goes through loading, a border, refuelling and a rest on one page, and finally compares the
 * answers and the scanned receipt with what the services were sent.
 */
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { ActivitiesPage } from './pages/ActivitiesPage';
import { CustomerPage } from './pages/CustomerPage';
import { WorkflowPage } from './pages/WorkflowPage';
import { reportsOf } from './support/reports';
import { startWork } from './support/startWork';
import { expect, test as plain } from './support/test';
import { writeLabelVideo } from './support/writeLabelVideo';

/** Starts the browser with a film of a label as its camera. */
const test = plain.extend<object, object>({
  launchOptions: [
    async ({ launchOptions }, use) => {
      // Each worker gets a folder of its own, so workers that run at the same time do not
      // overwrite each other's film.
      const folder = await mkdtemp(join(tmpdir(), 'corvanta-label-'));
      const film = join(folder, 'label.y4m');
      await writeLabelVideo(film, 'ORD-4711');
      // The first flag grants the camera without a prompt, the second replaces the real device,
      // and the third plays the film instead of the built-in test picture.
      const camera = [
        '--use-fake-ui-for-media-stream',
        '--use-fake-device-for-media-stream',
        `--use-file-for-fake-video-capture=${film}`,
      ];
      // Launch arguments from the configuration are kept. `use` returns only when the worker is
      // done, so the film exists for as long as the browser can read it.
      await use({ ...launchOptions, args: [...(launchOptions.args ?? []), ...camera] });
      await rm(folder, { recursive: true });
    },
    { scope: 'worker' },
  ],
});

test('a driver reads a barcode with the camera, and answers what a day on the road asks', async ({
  page,
  services,
}) => {
  // Init scripts run before the scripts of the page, so this has to be registered before the app
  // is opened.
  await page.addInitScript(() => localStorage.setItem('corvanta-nfc', 'on'));
  await startWork(page);
  const activities = new ActivitiesPage(page);
  const workflow = new WorkflowPage(page);

  await activities.start('Loading');
  await workflow.isAsked('Order number');
  await page.getByTestId('scanBarcodeButton').click();
  // Nobody types this value: it is the text of the label in the film.
  await expect(workflow.field).toHaveValue('ORD-4711');
  await workflow.goOn();
  await workflow.choose('What do you load?', 'That was all');
  await workflow.choose('Is the load sealed?', 'No');
  await workflow.confirm();

  await activities.start('Border');
  await workflow.choose('Which country do you enter?', 'Another country');
  await workflow.type('Which country?', 'France');
  await workflow.choose('Are the papers stamped?', 'All of them');
  await workflow.confirm();

  await activities.start('Refuelling');
  await workflow.type('How many litres?', '80');
  await workflow.isAsked('Price of a litre');
  // Filled in without going on, because 1.8 is refused and blocks the way, while 1.80 is accepted
  // below.
  await workflow.field.fill('1.8');
  await expect(page.getByText('Your input is not valid. please try again.')).toBeVisible();
  await expect(workflow.wayOn).toBeDisabled();
  await workflow.type('Price of a litre', '1.80');
  await workflow.isAsked('Scan the receipt');
  await new CustomerPage(page).scanPage('Receipt', await page.screenshot());
  await workflow.goOn();
  await workflow.confirm();

  await activities.start('Rest');
  await workflow.choose('Where do you rest?', 'Guarded car park');
  await workflow.isAsked('Hold the parking ticket to the device');
  // An event stands in for the tag. It is sent once the question is on the screen.
  await page.evaluate(() => window.dispatchEvent(new CustomEvent('nfcTag', { detail: '04A2F1' })));
  await workflow.goOn();
  await workflow.isAsked('Until when?');
  await page.getByTestId('dateTimeTextField1').pressSequentially('2230');
  await workflow.goOn();
  await workflow.confirm();
  await activities.isShown();

  // Reports without entry feedbacks add nothing to the list.
  const answers = () =>
    reportsOf(services)
      .flatMap(({ body }) => (body as Partial<Answers>).entryFeedbacks ?? [])
      .map(({ value }) => value);
  // Polls, as reports may arrive after the page has changed. Other answers and any order are
  // accepted. The fuel total is 80 litres at 1.80, which makes 144.
  await expect
    .poll(answers)
    .toEqual(expect.arrayContaining(['ORD-4711', 'France', '80', 'Paid for fuel: 144', '04A2F1', '22.30']));
  // The receipt with the document type that the driver has chosen.
  const uploads = reportsOf(services).filter(({ url }) => url === '/v1/actions/docscans/upload');
  // The array must match in length, so a second upload would fail here, while further properties
  // of the body are ignored.
  expect(uploads).toMatchObject([{ body: { docType: 2, images: [{ imageType: 2 }] } }]);
});

interface Answers {
  entryFeedbacks: { value: string }[];
}
