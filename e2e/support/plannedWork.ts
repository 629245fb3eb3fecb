import type { Page } from '@playwright/test';
import type { RunningServices } from '../../services/startServices';
import { CustomerPage } from '../pages/CustomerPage';
import { PlanningPage } from '../pages/PlanningPage';
import { WorkflowPage } from '../pages/WorkflowPage';
import { beginShift, linkVehicle } from './startWork';

/** The box truck has a fixed order of places, the tractor a free one. */
export const boxTruck = { id: 12, code: '123' };
export const tractor = { id: 34, code: '456' };

/** The driver begins his shift, is told about a new planning, and opens it. */
export async function startPlannedDay(
  page: Page,
  services: RunningServices,
  { code } = boxTruck,
): Promise<PlanningPage> {
  services.planning.plansByItself = true;
  await linkVehicle(page, code);
  await beginShift(page);
  const planning = new PlanningPage(page);
  await planning.followNotice();
  return planning;
}

/** Answers the short workflow of a place and confirms it. */
export async function collectEmpties(page: Page): Promise<void> {
  await new WorkflowPage(page).type('How many crates?', '20');
  await signAndConfirm(page);
}

export async function signAndConfirm(page: Page): Promise<void> {
  const workflow = new WorkflowPage(page);
  await workflow.isAsked('Let the customer sign');
  await new CustomerPage(page).sign();
  await workflow.goOn();
  await workflow.confirm();
}

/** The reports about the planning that the office has accepted, in their order. */
export const planningReports = ({ switches }: RunningServices): unknown[] =>
  switches.arrived
    .filter(({ url, status }) => /^\/v1\/api\/planning\/(?!sync)/.test(url) && status === 200)
    .map(({ body }) => body);
