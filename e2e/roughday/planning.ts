/*
 * Plans a series of trips and lets a driver work through one per run: start the trip, do the
 * workflow at its place, stop the trip. The closure keeps the round, which selects the trip, and a
 * diary of the planning reports that the office should get. The answers of the workflow go into
 * the shared `WorkflowDiary` instead, because they are not reported to the planning addresses.
 * Steps that a kill can interrupt find their way back through `findAgain`, or rely on the app
 * reopening the running workflow.
 */
import { expect } from '@playwright/test';
import { actionIds } from '../../services/instructionsets/driverDay';
import { demoDay } from '../../services/planning/demoDay';
import type { RunningServices } from '../../services/startServices';
import { ActivitiesPage } from '../pages/ActivitiesPage';
import { CustomerPage } from '../pages/CustomerPage';
import { PlanningPage } from '../pages/PlanningPage';
import { WorkflowPage } from '../pages/WorkflowPage';
import { boxTruck } from '../support/plannedWork';
import type { Errand, RoughDay } from './RoughDay';
import type { WorkflowDiary } from './workflows';

const [started, finished] = [4, 6];
const [tripBegins, tripEnds] = [1201, 1202];
/**
 * Round 2 has trip 1002 and place 5002. The ranges stay apart for up to 4000 rounds.
 */
const tripIdOf = (round: number) => 1000 + round;
const placeIdOf = (round: number) => 5000 + round;

/** The office plans trips with one place each, and a driver of the older platform works through the next one. */
export function tripErrand(services: RunningServices, workflows: WorkflowDiary, count: number): Errand {
  // Planned at creation, so the errand must be made before the app loads its planning.
  plan(services, count);
  const diary: string[] = [];
  let round = 0;

  async function run(day: RoughDay): Promise<void> {
    const { page, dice } = day;
    const planning = new PlanningPage(page);
    const workflow = new WorkflowPage(page);
    const [trip, place] = [tripIdOf(round), placeIdOf(round)];
    const dialog = page.getByTestId('ActivityDialogMainView');
    const activities = page.getByTestId('qpActionListItem').first();
    const asked = (question: string) => page.getByText(question, { exact: true }).last();
    /** Nothing counts as accepted while a dialog is open. */
    const unasked = page.locator('body').filter({ hasNot: dialog });
    const tripButton = (name: string) => unasked.locator(planning.tripButton).filter({ hasText: name });
    // The title counts the trips that are left: with 7 planned, the first round ends at "Planned
    // trips (6)". It is therefore the sign that this trip has been stopped.
    const listOfRest = unasked.locator(planning.text(`Planned trips (${count - round - 1})`));

    async function openTrip(): Promise<void> {
      await planning.openList();
      await planning
        .trip(tripIdOf(count - 1))
        .or(planning.text(/^Planned trips/))
        .first()
        .waitFor();
      // After a kill the stop may have been accepted already. The trip is then gone from the list,
      // and opening it would fail.
      if (await listOfRest.isVisible()) return;
      await day.tap(planning.trip(trip));
      await planning.openTab(/^Places/);
    }
    /** The app opens the workflow that is running. */
    async function findAgain(): Promise<void> {
      // Waits for either page first, since checking visibility alone does not wait. If the
      // workflow is open, the driver is already in the right place.
      await activities.or(workflow.wayOn).waitFor();
      if (await activities.isVisible()) await openTrip();
    }
    // Opens the dialog on every try, because a restart closes it. Only the button in the dialog
    // takes the step.
    async function askFor(action: string) {
      await day.tap(planning.tripButton);
      return dialog.getByRole('button', { name: action });
    }

    await openTrip();
    await day.take({
      from: tripButton('Start Trip'),
      prepare: () => askFor('Start trip'),
      to: tripButton('Stop Trip'),
      findAgain,
    });
    await day.take({
      from: planning.buttonOf(place).filter({ hasText: 'Start Activity' }),
      // The number differs in each round: 120510, then 120511.
      prepare: () => planning.prepareStart(120_510 + round, place),
      to: asked('How many crates?'),
      findAgain,
    });
    // Drawn once, outside `prepare`, so that another try after a kill enters the same number as
    // the diary.
    const crates = String(dice.between(1, 999));
    await day.take({
      from: workflow.field,
      prepare: () => workflow.field.fill(crates).then(() => workflow.wayOn),
      to: page.getByTestId('signatureLink'),
    });
    const confirm = workflow.wayOn.filter({ hasText: 'Confirm' });
    await day.take({
      from: page.getByTestId('signatureLink'),
      prepare: () => new CustomerPage(page).sign().then(() => workflow.wayOn),
      to: confirm,
    });
    const isDone = planning.place(place).filter({ hasText: 'Done' });
    // After a restart, the end of the workflow leads to the list of activities.
    await day.take({
      from: confirm,
      // The confirmation needs no input, so the button that shows the step is also its control.
      prepare: () => confirm,
      to: isDone.or(activities.filter({ visible: true })),
    });
    // The place can only be checked in the trip, so the driver goes back there if the list of
    // activities came up.
    if (await activities.isVisible()) await openTrip();
    await expect(isDone).toBeVisible();
    await day.take({
      from: tripButton('Stop Trip'),
      prepare: () => askFor('Stop trip'),
      to: listOfRest,
      findAgain,
    });
    await new ActivitiesPage(page).open();

    // Changed only when the trip is over, because the helpers above read the round and the diary
    // below is written once per trip.
    round += 1;
    // The order matters, since `judge` compares whole lists: the trip encloses its place, and the
    // place encloses its action.
    diary.push(
      `${trip} has status ${started}`,
      `${trip} has action ${tripBegins}`,
      `${place} has status ${started}`,
      `${place} has action ${actionIds.emptyCrates}`,
      `${place} has status ${finished}`,
      `${trip} has status ${finished}`,
      `${trip} has action ${tripEnds}`,
    );
    workflows.activities.push({
      id: String(actionIds.emptyCrates),
      answers: [crates, '', ''],
      closings: ['ClosedByDriver'],
    });
    workflows.pictures += 1;
  }

  return {
    reportedTo: /^\/v1\/api\/planning\/(?!sync)/,
    async setOut(day) {
      // Only the first place is awaited by its id. The later rounds depend on the same plan.
      await day.untilSaved(`"PlanningId":${placeIdOf(0)}`);
      // Otherwise the app would announce these trips again after a restart.
      await day.untilSaved('"planningCounter":{"trips":0,');
    },
    run,
    // Compares without sorting, so a missing, extra or swapped report fails.
    judge: (reports) => expect(reports.map(({ body }) => inWords(body as Report))).toEqual(diary),
  };
}

/**
 * Replaces nothing in the demo day itself: each round gets a copy of its last trip and of the
 * place with the crates workflow, with new ids. `ParentId` ties place 5002 to trip 1002.
 */
function plan({ planning, url }: RunningServices, count: number): void {
  const { Trips, Places } = demoDay(url);
  const trip = Trips.at(-1)!;
  const place = Places.find(({ ActivityId }) => ActivityId === actionIds.emptyCrates)!;
  const rounds = Array.from({ length: count }, (_, round) => round);
  planning.plan(boxTruck.id, {
    Trips: rounds.map((round) => ({ ...trip, PlanningId: tripIdOf(round), Order: round + 1 })),
    Places: rounds.map((round) => ({ ...place, PlanningId: placeIdOf(round), ParentId: tripIdOf(round) })),
    Jobs: [],
    Products: [],
  });
}

/**
 * A report carries either `statuses` or a `planningId` with an `actionId`.
 */
interface Report {
  planningId?: number;
  actionId?: number;
  statuses?: { planningId: number; status: number }[];
}

/**
 * A status for trip 1000 becomes "1000 has status 4". Several statuses in one report are joined
 * with commas into one entry, which would not match the separate lines of the diary.
 */
const inWords = ({ statuses, planningId, actionId }: Report) =>
  statuses?.map((one) => `${one.planningId} has status ${one.status}`).join() ??
  `${planningId} has action ${actionId}`;
