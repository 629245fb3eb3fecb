/*
 * Runs two end-to-end tests in which a driver repeats errands in random order while the app and
 * its connection are disturbed. Each test builds its errands, brings the app to the main screen
 * and hands over to `live`, which seeds the dice and lets a `RoughDay` run and judge the errands.
 * The errands that plan work do so when they are created, so they come before the sign-in.
 */
import { writeFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import type { RunningServices } from '../services/startServices';
import { ActivitiesPage } from './pages/ActivitiesPage';
import { HistoryPage } from './pages/HistoryPage';
import { PlanningPage } from './pages/PlanningPage';
import { Dice } from './roughday/Dice';
import { fleetActivityErrand } from './roughday/fleetActivities';
import { chatErrand, textMessageErrand } from './roughday/messages';
import { tripErrand } from './roughday/planning';
import { type Errand, RoughDay } from './roughday/RoughDay';
import { legErrand } from './roughday/schedule';
import { WorkflowDiary, workflowErrand } from './roughday/workflows';
import { closingArrives } from './support/reports';
import { signInWithVehicle } from './support/signInWithVehicle';
import { beginShift, linkVehicle } from './support/startWork';
import { expect, test } from './support/test';

// For other days: ROUGH_DAY_SEED=7 ROUGH_DAY_DISTURBANCES=250 npx playwright test roughDay
// For a phone that is five times slower: ROUGH_DAY_SLOWDOWN=5
const seed = Number(process.env.ROUGH_DAY_SEED ?? 1);
const disturbances = Number(process.env.ROUGH_DAY_DISTURBANCES ?? 20);
const slowdown = Number(process.env.ROUGH_DAY_SLOWDOWN ?? 1);
/** Each round of errands has about ten disturbances. */
const mostRounds = 3 + Math.ceil(disturbances / 5);

// 15 minutes plus half a minute for each disturbance: the default of 20 gives 25 minutes.
test.setTimeout(900_000 + 30_000 * disturbances);

async function live(page: Page, services: RunningServices, errands: Errand[]): Promise<void> {
  const { project, repeatEachIndex } = test.info();
  // Every project and repetition gets its own sequence: seed 1, the third repetition (index 2) and
  // the tablet give 1005. Seeds stay apart up to 500 repetitions.
  const dice = new Dice(1000 * seed + 2 * repeatEachIndex + (project.name === 'tablet' ? 1 : 0));
  const day = new RoughDay(page, dice, services, errands);
  // The story of the day is written even if the day fails, but the counts below are only printed
  // after a success.
  await day
    .live(disturbances, slowdown)
    .finally(() => writeFileSync(test.info().outputPath('day.txt'), day.tell()));
  console.log(`A rough day with seed ${seed}:`, JSON.stringify(day.counts));
}

test('on a rough day the office gets what a driver of the older platform did: all, once, and nothing else', async ({
  page,
  services,
}) => {
  const diary = new WorkflowDiary();
  // The trips and the workflow errand share this diary, because each trip also contains a
  // workflow.
  const trips = tripErrand(services, diary, mostRounds);
  await linkVehicle(page);
  await beginShift(page);
  await new PlanningPage(page).followNotice();
  await new ActivitiesPage(page).open();
  await closingArrives(services);
  await live(page, services, [workflowErrand(diary), trips, textMessageErrand()]);
});

test('on a rough day the office gets what a fleet driver did: all, once, and nothing else', async ({
  page,
  services,
}) => {
  const legs = legErrand(services, mostRounds);
  const chat = chatErrand(services);
  await signInWithVehicle(page);
  // A new activity is only shown in a trip that the history has loaded, and this trip has just begun.
  await expect(new HistoryPage(page).activities.first()).toContainText('Now');
  await live(page, services, [fleetActivityErrand(), legs, chat]);
});
