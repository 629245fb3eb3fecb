/*
 * Plans a list of legs and lets a fleet driver complete one per run, each with an unloading that
 * has a workflow and an uncoupling that has none. Every step names the signs before and after it,
 * so that `RoughDay` can repeat it after a kill, and `findAgain` leads back to one of those signs.
 * The closure keeps the round, the expected reports and the number of times that a workflow was
 * resumed. At the end, `judge` puts the reports into words and compares them with the diary.
 */
import { expect, type Locator } from '@playwright/test';
import type { ScheduleLeg } from '@/planning/schedule/data/scheduleRecords';
import { workflowIds } from '../../services/instructionsets/workflows';
import type { RunningServices } from '../../services/startServices';
import type { ArrivedRequest } from '../../services/TestSwitches';
import { HistoryPage } from '../pages/HistoryPage';
import { SchedulePage } from '../pages/SchedulePage';
import { WorkflowPage } from '../pages/WorkflowPage';
import type { Errand, RoughDay } from './RoughDay';

const driverId = 'drv-2002';
/**
 * The words after the number keep the name of round 1 from also matching round 11.
 */
const nameOf = (round: number) => `Round ${round} through town`;

/** The office plans trips, and a fleet driver works through the next: an activity with a workflow, one without. */
export function legErrand(services: RunningServices, count: number): Errand {
  const legs = services.schedule.legsOf({ driverId });
  // Changes the array in place, so whoever holds it sees the new legs instead of the old ones.
  legs.splice(0, legs.length, ...Array.from({ length: count }, (_, round) => plannedLeg(round)));
  const diary: string[] = [];
  let round = 0;
  // The upper limit for repeated workflow starts in `judge`.
  let resumptions = 0;

  async function run(day: RoughDay): Promise<void> {
    const { page, dice } = day;
    const schedule = new SchedulePage(page);
    const workflow = new WorkflowPage(page);
    const asked = (question: string) => page.getByText(question, { exact: true }).last();
    // Narrows a button to its enabled, visible state with the given text, so a button that is
    // still disabled does not count as the next step.
    const isFree = (button: Locator, name: string) =>
      button.and(page.locator(':not([aria-disabled="true"])')).filter({ hasText: name, visible: true });
    const resume = page.getByRole('button', { name: 'Resume' });
    // The next leg at the top of the list shows that this one is finished. The last planned leg
    // has no successor, so more legs must be planned than are worked through.
    const listOfRest = page
      .getByTestId('LegListItem 0')
      .filter({ hasText: nameOf(round + 1), visible: true });
    // Matches the page only with this counter and without a "Resume" button, so an interrupted
    // workflow cannot pass for an accepted step.
    const afterActions = (done: number) =>
      page.locator('body').filter({ has: schedule.text(`Activities (${done}/2)`), hasNot: resume });

    async function openLeg(): Promise<void> {
      await schedule.open();
      await schedule.legs.first().waitFor();
      // A finished leg stays in the list until the office has removed it.
      await expect(schedule.leg(nameOf(round)).filter({ hasText: '2/2' })).toHaveCount(0);
      // If the next leg is already on top, the finish was accepted before the kill and there is
      // nothing left to open.
      if (!(await listOfRest.isVisible())) await schedule.openActivities(nameOf(round));
    }
    async function findAgain(): Promise<void> {
      await openLeg();
      // Waits until one of the possible states is shown, because the check for "Resume" below does
      // not wait itself.
      await isFree(schedule.stopButton, '')
        .or(isFree(schedule.legButton, 'Start'))
        .or(resume)
        .or(listOfRest)
        .waitFor();
      if (!(await resume.isVisible())) return;
      // Counted before the click, so that a kill or a failure afterwards cannot leave a resumption
      // uncounted.
      resumptions += 1;
      await resume.click();
    }
    // Returns a function for `prepare`, so the button is tapped on each try and not while the step
    // is being described.
    const ask = (button: Locator, confirmation: string) => async () => {
      await day.tap(button);
      return page.getByTestId(confirmation);
    };
    const actionButton = (done: number, name: string) =>
      afterActions(done).locator(isFree(schedule.stopButton, name));
    // The same button marks the start of the step and opens the confirmation. The step itself is
    // the tap on the confirmation.
    const tell = (from: Locator, to: Locator) =>
      day.take({
        from,
        prepare: ask(from, 'startFinishActionConfirmBtn'),
        to,
        findAgain,
        waitsForOffice: true,
      });
    const answer = (question: string, value: string, to: Locator) =>
      day.take({
        from: asked(question),
        // Fills the field again on each try, because a kill may have lost the text.
        prepare: () => workflow.field.fill(value).then(() => workflow.wayOn),
        to,
        findAgain,
      });

    await openLeg();
    await day.take({
      from: isFree(schedule.legButton, 'Start'),
      prepare: ask(schedule.legButton, 'modalStartFinishButton'),
      to: actionButton(0, 'Start'),
      findAgain,
      waitsForOffice: true,
    });
    // Both answers are fixed before the first step, so repeated tries and the diary agree.
    const [pallets, receiver] = [String(dice.between(1, 99)), `Gate ${dice.between(1, 999)}`];
    const confirm = workflow.wayOn.filter({ hasText: 'Confirm' });
    await tell(actionButton(0, 'Start'), asked('Pallets delivered'));
    await answer('Pallets delivered', pallets, asked('Received by'));
    await answer('Received by', receiver, confirm);
    await day.take({ from: confirm, prepare: () => confirm, to: actionButton(0, 'Finish'), findAgain });
    // Finishing the unloading raises the counter from 0/2 to 1/2, which tells the second "Start"
    // from the first.
    await tell(actionButton(0, 'Finish'), actionButton(1, 'Start'));
    await tell(actionButton(1, 'Start'), actionButton(1, 'Finish'));
    await tell(actionButton(1, 'Finish'), listOfRest);
    await new HistoryPage(page).tab.click();

    // Written once the leg is complete, in the order of the reports. The uncoupling has no session
    // entries, because it has no workflow.
    diary.push(
      `leg-${round} pending`,
      `unload-${round} pending`,
      `unload-${round} Started`,
      `unload-${round} Add ${pallets}`,
      `unload-${round} Add ${receiver}`,
      `unload-${round} Completed`,
      `unload-${round} finished`,
      `uncouple-${round} pending`,
      `uncouple-${round} finished`,
    );
    round += 1;
  }

  return {
    reportedTo: /^\/v2\/(trips|workflows)\/.*\/feedback$/,
    async setOut(day) {
      await new SchedulePage(day.page).open();
      // The workflow must be on the phone before the first disturbance, since it may be needed in
      // a dead spot.
      await day.untilSaved(`"${workflowIds.delivery}":{`);
      await new HistoryPage(day.page).tab.click();
    },
    run,
    judge(reports) {
      const told = reports.map(inWords);
      // "Resume" reports the start of the workflow again.
      const news = told.filter((words, index) => !words.endsWith('Started') || told.indexOf(words) === index);
      expect(news).toEqual(diary);
      // A limit and not an exact number, because a resumption need not add a report to those that
      // are judged.
      expect(told.length - news.length).toBeLessThanOrEqual(resumptions);
    },
  };
}

/**
 * Start times lie an hour apart, so round 2 begins two hours from now and the legs have a clear
 * order in time.
 */
function plannedLeg(round: number): ScheduleLeg {
  const action = (name: string) => ({
    id: `${name}-${round}`,
    instanceId: `${name}-${round}`,
    status: 'created' as const,
  });
  return {
    id: `leg-${round}`,
    tripId: `trip-${round}`,
    name: nameOf(round),
    status: 'created',
    driverId,
    canExecute: true,
    firstExecutionTime: new Date(Date.now() + round * 3_600_000).toISOString(),
    missions: [
      {
        id: `mission-${round}`,
        name: 'Schelde Foods',
        status: 'created',
        actions: [
          { ...action('unload'), actionType: 'unloading', workflowId: workflowIds.delivery },
          { ...action('uncouple'), actionType: 'uncoupling' },
        ],
      },
    ],
  };
}

function inWords({ url, body }: ArrivedRequest): string {
  // Status reports take the id from the address: ".../unload-0/feedback" with "pending" becomes
  // "unload-0 pending". Workflow reports carry it in the body, as in "unload-0 Add 42", and absent
  // fields are dropped.
  const { status, sessionId, entryOperation, value } = body as Record<string, string | undefined>;
  return (status ? [url.split('/').at(-2), status] : [sessionId, entryOperation, value])
    .filter(Boolean)
    .join(' ');
}
