import type { Page } from '@playwright/test';
import { actionIds } from '../services/instructionsets/driverDay';
import { readAnswers } from '../services/readAnswers';
import type { RunningServices } from '../services/startServices';
import { ActivitiesPage } from './pages/ActivitiesPage';
import { WorkflowPage } from './pages/WorkflowPage';
import { startPlannedDay, tractor } from './support/plannedWork';
import { closingArrives } from './support/reports';
import { startReportedWork } from './support/startWork';
import { expect, test } from './support/test';

const whatOfficeHolds = ({ switches }: RunningServices, actionId: number) =>
  [...readAnswers(switches.arrived, actionId).values()].map(({ value }) => value);

const answersUpToSeal = [
  'Order number1234',
  'What do you load?Pallets',
  'How many?12',
  'What do you load?That was all',
];

async function loadPallets(page: Page): Promise<void> {
  const workflow = new WorkflowPage(page);
  await new ActivitiesPage(page).start('Loading');
  await workflow.type('Order number', '1234');
  await workflow.choose('What do you load?', 'Pallets');
  await workflow.type('How many?', '12');
  await workflow.choose('What do you load?', 'That was all');
  await workflow.isAsked('Is the load sealed?');
}

/** Taps "Next" without a change, and returns from the following question to the end. */
async function lookAtOrderNumber(page: Page): Promise<void> {
  const workflow = new WorkflowPage(page);
  await workflow.edit('1234');
  // The overview has the question too, and on a phone its "Continue" stays until the question is there.
  await expect(workflow.field).toHaveValue('1234');
  await workflow.goOn();
  await expect(workflow.chosen).toHaveText('Pallets');
  await workflow.endLookBack();
}

test('the office keeps the answers that the driver has only looked at', async ({ page, services }) => {
  await startReportedWork(page, services);
  const workflow = new WorkflowPage(page);
  await loadPallets(page);
  await workflow.choose('Is the load sealed?', 'No');
  await workflow.lists([...answersUpToSeal, 'Is the load sealed?No']);
  await lookAtOrderNumber(page);
  await workflow.lists([...answersUpToSeal, 'Is the load sealed?No']);
  await workflow.confirm();
  await closingArrives(services);
  expect(whatOfficeHolds(services, actionIds.loading)).toEqual(['1234', '', '1', '0', '12', '2', '1']);
});

test('after a look back, no question has an answer that nobody gave', async ({ page, services }) => {
  await startReportedWork(page, services);
  const workflow = new WorkflowPage(page);
  await loadPallets(page);
  await lookAtOrderNumber(page);
  await workflow.lists([...answersUpToSeal, 'Is the load sealed?']);
  await workflow.leaveEdit('Is the load sealed?');
  await workflow.isAsked('Is the load sealed?');
  await expect(workflow.chosen).toHaveCount(0);
  await expect(workflow.wayOn).toBeDisabled();
  await workflow.choose('Is the load sealed?', 'Yes');
  await workflow.isAsked('Number of the seal');
  await expect(workflow.field).toHaveValue('');
});

test('the driver can look again at the only order of a place', async ({ page, services }) => {
  const planning = await startPlannedDay(page, services, tractor);
  const workflow = new WorkflowPage(page);
  await planning.trip(40).click();
  await planning.openTab(/^Places/);
  await planning.startTrip();
  await planning.startPlace(120_505, 60);
  await workflow.choose('Which order do you begin with?', 'Order 61');
  await workflow.type('Remarks on this order', 'Pallet is wet');
  await workflow.isAsked('Which order?');

  await workflow.edit('Order 61');
  await workflow.isAsked('Which order do you begin with?');
  await expect(workflow.chosen).toHaveText('Order 61');
  await workflow.goOn();
  await workflow.isAsked('Remarks on this order');
  await expect(workflow.field).toHaveValue('Pallet is wet');
  await workflow.goOn();
  await workflow.isAsked('Which order?');
  await expect
    .poll(() => whatOfficeHolds(services, actionIds.plannedUnloading))
    .toEqual(['', '', '||~||', 'Pallet is wet', '', '']);
});
