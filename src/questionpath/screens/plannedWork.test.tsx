import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import { afterEach, beforeAll, expect, it, vi } from 'vitest';
import type { BffMessage } from '@/core/bff/BffMessage';
import type { DeviceType } from '@/core/constants/appConstants';
import type { PageNavigation } from '@/core/pages/pageRegistry';
import { steps } from '@/core/store/saving/steps';
import { documentScanner } from '@/platform/capture/documentScanner.node';
import { loadApp, type RunningApp } from '../testing/loadApp';
import { showWorkflowPage } from '../testing/showWorkflowPage';

vi.mock('@/core/utils/getBase64EncodedFromUri', () => ({
  getBase64EncodedFromUri: async () => 'waybill',
}));

let app: RunningApp;
let shownPage = '';
const sent: { type: string; body: Record<string, unknown> }[] = [];
const navigation = {
  isFocused: () => shownPage === 'QuestionPath',
  navigate: (name: string) => {
    shownPage = name;
  },
  addListener: () => () => undefined,
} as unknown as PageNavigation;

beforeAll(async () => {
  app = await loadApp('http://backend.test', 'v1');
  await app.fillPlanning({
    place: [{ PlaceId: 50, Name: 'Dock 4', ExternalStatus: 4, ExternalStatusTime: 1 }],
    job: [51, 52].map((JobId) => ({ JobId, ParentID: 50, Name: `Order ${JobId}`, OrderSequence: 0 })),
    product: [
      { ProductId: 510, ParentID: 51, Name: 'Flour', ShownToUser: 1 },
      { ProductId: 520, ParentID: 52, Name: 'Sugar', ShownToUser: 1 },
    ],
  });
});
afterEach(cleanup);

async function open(name: string, deviceType: DeviceType) {
  app.setSlices({ device: { deviceType }, planning: { selectedPlanItem: { PlanningId: 50 } } });
  const action = (await app.db.getAllActions()).find(({ englishName }) => englishName === name)!;
  const place = new app.PlanningContextProxy(50, app.PlanningLevelType.Place);
  await act(() => app.store.dispatch(app.actions.start(action, place)));
  shownPage = 'QuestionPath';
  showWorkflowPage(app, navigation);
}
const isAsked = (text: string) =>
  vi.waitFor(() => {
    expect(app.questionText()).toBe(text);
    expect(app.state().isEntryLoading).toBe(false);
  });
const pick = async (text: string) => {
  const row = await vi.waitFor(() => screen.getAllByText(text).at(-1)!);
  await act(async () => void fireEvent.click(row));
};
const goOn = async () => {
  const button = await vi.waitFor(() => {
    const shown = screen.getByTestId('confirmActionButton');
    expect(shown.getAttribute('aria-disabled'), document.body.textContent ?? '').not.toBe('true');
    return shown;
  });
  await act(async () => void fireEvent.click(button));
};
const type = (testId: string, text: string) =>
  act(async () => void fireEvent.change(screen.getByTestId(testId), { target: { value: text } }));

it('planned work is done order by order, with its forms, and the office has all of it', async () => {
  vi.spyOn(app.BFFClient, 'sendMessage').mockImplementation(async ({ messageType, body }: BffMessage) => {
    sent.push({ type: messageType, body: JSON.parse(body ?? '{}') });
    return undefined;
  });
  await open('Loading at the customer', 'phone');

  await isAsked('Which order do you begin with?');
  await pick('Order 51');
  if (app.questionText() === 'Which order do you begin with?') await goOn();
  await isAsked('Remarks on this order');
  await goOn();
  for (const [order, product] of [
    ['Order 51', 'Flour'],
    ['Order 52', 'Sugar'],
  ] as const) {
    await isAsked('Which order?');
    await pick(order);
    if (app.questionText() === 'Which order?') await goOn();
    await isAsked('Which product?');
    await pick(product);
    if (app.questionText() === 'Which product?') await goOn();
    await isAsked('How many did you load?');
    await type('alphaNumericEntryField', '8');
    await goOn();
  }

  await isAsked('Scan the goods');
  await goOn();
  await isAsked('Count the pallets');
  await type('pallets_0_loaded', '3');
  await goOn();
  await isAsked('Did anything go wrong?');
  await pick('Yes');
  await isAsked('Were there problems?');
  await pick('Damaged goods');
  await goOn();
  await isAsked('Is there more to report?');
  await pick('Yes');
  await isAsked('Anything to add?');
  await pick('Number of the dock');
  await goOn();

  await isAsked('Scan the waybill');
  documentScanner.pages.push('/waybill.png');
  await pick('Scan Page');
  await pick('Waybill');
  await goOn();
  await isAsked('Let the customer sign');
  await act(async () => void fireEvent.click(screen.getByTestId('customerIsAbsent')));
  await goOn();

  await vi.waitFor(() => expect(screen.getByTestId('confirmActionButton').textContent).toBe('Confirm'));
  await goOn();
  await vi.waitFor(() => expect(shownPage).toBe('DriverActivitiesModule'));
  await vi.waitFor(() => expect(sent.at(-1)?.type).toBe('CLOSE_QP'));
  expect(formReports()).toEqual([
    ['||~||', '0', '3', '0'],
    ['||~||', '0', ''],
    ['||~||', '1', ''],
    ['||~||', expect.stringContaining('device'), '0', ''],
    ['||~||', 'Signature', '', '', expect.stringContaining('device'), '0', '', '-1'],
  ]);
  const uploads = sent.filter(({ type: messageType }) => messageType === 'UPLOAD_DOC_IMAGE');
  expect(uploads.map(({ body }) => body)).toMatchObject([{ docType: 0, images: [{ imageFile: 'waybill' }] }]);
});

it.each<[string, (end: Promise<void>) => unknown]>([
  ['what he has done is saved', (end) => vi.spyOn(app.persistor, 'flush').mockReturnValue(end)],
  ['the work is done that it is saved with', (end) => steps.take(() => end)],
])('a driver neither sees the end of his questions nor leaves them before %s', async (_, holdSaving) => {
  await open('Collecting empties', 'tablet');
  await isAsked('How many crates?');
  await type('alphaNumericEntryField', '8');
  await goOn();
  await isAsked('Let the customer sign');
  const answered = Promise.withResolvers<void>();
  holdSaving(answered.promise);
  await goOn();
  await vi.waitFor(() => expect(app.questionText()).toBeUndefined());
  await act(async () => undefined);
  expect(screen.queryByText('Confirm')).toBeNull();
  answered.resolve();
  await vi.waitFor(() => screen.getByText('Confirm'));

  const confirmed = Promise.withResolvers<void>();
  holdSaving(confirmed.promise);
  await goOn();
  await vi.waitFor(() => expect(app.state().activities.currentAction).toBeUndefined());
  await act(() => new Promise((resolve) => setTimeout(resolve, 50)));
  expect(shownPage).not.toBe('DriverActivitiesModule');
  confirmed.resolve();
  await vi.waitFor(() => expect(shownPage).toBe('DriverActivitiesModule'));
});

interface Feedback {
  value: string;
  questionpathType: string;
}

/** The answers to the forms, each as often as it was reported. */
const formReports = () =>
  sent
    .map(({ body }) => (body.entryFeedbacks ?? []) as Feedback[])
    .filter(([first]) => first?.questionpathType === 'PlyxLandingPage')
    .map((feedbacks) => feedbacks.map(({ value }) => value));
