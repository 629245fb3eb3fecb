/*
 * Takes the work of a driver through the app in a browser and compares the requests that reach the
 * service with what he entered. One test answers a workflow to its end and checks the complete
 * list of reports in order. The other changes an answer, leaves the workflow twice, reopens the
 * app and discards the work. The steps build on each other, because the answers decide which
 * question comes next.
 */
import type { Page } from '@playwright/test';
import { ActivitiesPage } from './pages/ActivitiesPage';
import { WorkflowPage } from './pages/WorkflowPage';
import { reopenApp } from './support/reopenApp';
import { closingArrives, reportsOf } from './support/reports';
import { startReportedWork, startWork } from './support/startWork';
import { expect, test } from './support/test';

/** Checks the layout in a very low window, like that of a phone in landscape with its keyboard open. */
async function hasRoomForField(page: Page, { field, wayOn }: WorkflowPage): Promise<void> {
  // The size is kept because the rest of the test goes on in the same window and needs it back.
  const { width = 0, height = 0 } = page.viewportSize() ?? {};
  await page.setViewportSize({ width, height: 170 });
  await field.click();
  // The field has to end above the button: one at y 40 with a height of 48 ends at 88, so the
  // button may start at 88 but not higher. An element that is not visible has no box, and the test
  // then fails at the `!`.
  const [typed, next] = [await field.boundingBox(), await wayOn.boundingBox()];
  expect(typed!.y + typed!.height).toBeLessThanOrEqual(next!.y);
  await page.setViewportSize({ width, height });
}

test('an activity is started, answered and closed, and the office has all of it', async ({
  page,
  services,
}) => {
  await startReportedWork(page, services);

  await new ActivitiesPage(page).start('Loading');
  const workflow = new WorkflowPage(page);
  await workflow.isAsked('Order number');
  await hasRoomForField(page, workflow);
  await workflow.type('Order number', '1234');
  await workflow.choose('What do you load?', 'Pallets');
  await workflow.type('How many?', '12');
  // The choice comes back after each amount, and this answer ends the round. That is why entry 25
  // is reported twice below.
  await workflow.choose('What do you load?', 'That was all');
  await workflow.choose('Is the load sealed?', 'No');
  await workflow.confirm();
  await new ActivitiesPage(page).isShown();
  // The reports are read just once after this, without polling, so the last of them has to be
  // there already.
  await closingArrives(services);

  const [start, ...reports] = reportsOf(services);
  // The app makes this time itself, so the test takes it from the start report and expects the
  // same one in the others. Without a start report it is undefined, and the comparison of `start`
  // fails.
  const { creationTimestamp } = (start?.body ?? {}) as { creationTimestamp?: string };
  const action = { id: '1003', creationTimestamp };
  const location = { latitude: 52.09, longitude: 5.12 };
  // The time of an answer can't be known beforehand, so only its form is checked: a UTC time that
  // ends in Z.
  const answer = (feedbackId: number, entryId: number, entryDefinition: number, value: string) => ({
    url: '/v1/actions/questionpathfeedback',
    body: {
      action,
      entryFeedbacks: [
        {
          feedbackId,
          entryId,
          entryDefinition,
          feedbackTimestamp: expect.stringMatching(/^\d{4}-\d\d-\d\dT[\d:.]+Z$/),
          planningIdOrigin: 'PlanningFromServer',
          value,
          removeMe: false,
          removeSubsequent: true,
          questionpathType: 'DovraQuestionPath',
        },
      ],
      location,
      vehicleId: '12',
    },
  });
  expect(start).toEqual({
    url: '/v1/actions',
    body: { actionId: '1003', vehicleId: '12', location, creationTimestamp },
  });
  // Feedback numbers count up from 0 in the order of the answers, while an entry number belongs to
  // the question. A choice is reported as a number: "Pallets" as 0 and "That was all" as 2, both
  // for entry 25.
  expect(reports).toEqual([
    answer(0, 20, 5, '1234'),
    // Answered without the driver: the length of the number, and whether it names a customer.
    answer(1, 21, 13, ''),
    answer(2, 22, 18, '1'),
    answer(3, 25, 7, '0'),
    answer(4, 23, 4, '12'),
    answer(5, 25, 7, '2'),
    answer(6, 27, 7, '1'),
    {
      url: '/v1/actions/closequestionpath',
      body: {
        action,
        reason: 'ClosedByDriver',
        questionPathType: 'DovraQuestionPath',
        location,
        vehicleId: '12',
      },
    },
  ]);
});

test('a workflow is changed, put aside, taken up again and discarded', async ({ page, services }) => {
  await startWork(page);
  const activities = new ActivitiesPage(page);
  const workflow = new WorkflowPage(page);
  await activities.start('Loading');
  await workflow.type('Order number', '1234');
  await workflow.choose('What do you load?', 'Pallets');
  await workflow.type('How many?', '12');
  await workflow.choose('What do you load?', 'That was all');
  await workflow.isAsked('Is the load sealed?');

  // An answer is found by its text, here the amount of 12.
  await workflow.edit('12');
  await expect(workflow.field).toHaveValue('12');
  await workflow.field.fill('99');
  await workflow.leaveEdit('Is the load sealed?');
  await workflow.isAsked('Is the load sealed?');
  // The 99 was never confirmed, so the field has to show 12 again.
  await workflow.edit('12');
  await expect(workflow.field).toHaveValue('12');
  await workflow.type('How many?', '15');
  // The changed answer replaces the old one and makes the later ones void. The cancelled change is not reported.
  const amounts = () =>
    reportsOf(services)
      .flatMap(({ body }) => (body as Partial<Answers>).entryFeedbacks ?? [])
      .filter(({ entryId }) => entryId === 23);
  // The order number, the two automatic answers and the choice took the numbers 0 to 3, so the
  // amount has 4 and keeps it when changed. The lengths of the lists are compared too, so a report
  // of the 99 would fail here.
  await expect.poll(amounts).toMatchObject([
    { feedbackId: 4, value: '12' },
    { feedbackId: 4, value: '15', removeSubsequent: true },
  ]);
  // The new amount made these answers void, so both questions come again. "Yes" now leads to a
  // question that "No" did not bring up.
  await workflow.choose('What do you load?', 'That was all');
  await workflow.choose('Is the load sealed?', 'Yes');
  await workflow.isAsked('Number of the seal');
  // The text is only typed and not confirmed, so leaving has to keep it as a draft.
  await workflow.field.fill('SEAL-7');
  await workflow.saveAndLeave();

  await activities.isShown();
  await activities.resume();
  await expect(workflow.field).toHaveValue('SEAL-7');
  // Leaving a second time without a change must keep the workflow as well, for the reopened app to
  // find.
  await workflow.saveAndLeave();
  await activities.isShown();
  // The app opens on the page of the workflow that waits for the driver.
  await reopenApp(page);
  await workflow.isAsked('Number of the seal');
  await workflow.discard();
  await activities.isShown();
  // The end is reported for the same activity as the start.
  const start = reportsOf(services).findLast(({ url }) => url === '/v1/actions');
  const { creationTimestamp } = (start?.body ?? {}) as { creationTimestamp?: string };
  // The report may come a little after the page has changed, so the last one is polled for.
  await expect
    .poll(() => reportsOf(services).at(-1)?.body)
    .toMatchObject({ action: { id: '1003', creationTimestamp }, reason: 'CanceledByDriver' });
});

/**
 * Reports of a start or an end have no such list, hence the `Partial` and the empty list where
 * this type is used.
 */
interface Answers {
  entryFeedbacks: { entryId: number }[];
}
