import type { Page } from '@playwright/test';
import type { RunningServices } from '../../services/startServices';
import { ActivitiesPage } from '../pages/ActivitiesPage';
import { LinkVehiclePage } from '../pages/LinkVehiclePage';
import { PrivacyPolicyPage } from '../pages/PrivacyPolicyPage';
import { SignInPage } from '../pages/SignInPage';
import { WorkflowPage } from '../pages/WorkflowPage';
import { closingArrives } from './reports';

/** A driver of the older platform opens the app for the first time and links his vehicle. */
export async function linkVehicle(page: Page, code = '123'): Promise<void> {
  await page.goto('/');
  await new PrivacyPolicyPage(page).accept();
  await new SignInPage(page).signIn('anna@corvanta.test', 'Trucks-2024');
  await new LinkVehiclePage(page).link(code);
}

/** Also begins the shift. */
export async function startWork(page: Page): Promise<void> {
  await linkVehicle(page);
  await beginShift(page);
  await new ActivitiesPage(page).isShown();
}

/** Also waits until the start of the shift has been reported, so that later reports can be told from it. */
export async function startReportedWork(page: Page, services: RunningServices): Promise<void> {
  await startWork(page);
  await closingArrives(services);
  services.switches.arrived = [];
}

/** `atOdometer` is called when the app asks for the mileage. */
export async function beginShift(page: Page, atOdometer?: () => Promise<unknown>): Promise<void> {
  const workflow = new WorkflowPage(page);
  await workflow.isAsked('Check your vehicle before you leave.');
  await workflow.goOn();
  await workflow.isAsked('Odometer');
  await atOdometer?.();
  await workflow.type('Odometer', '120500');
  await workflow.choose('Is the vehicle in order?', 'Yes');
  await workflow.type('Licence plate of the trailer', 'OT-41-BX');
  await workflow.isAsked('Start of your shift');
  // Waits for the last button by its other text, which works in every language.
  const next = await workflow.wayOn.innerText();
  await workflow.goOn();
  await workflow.wayOn.filter({ hasNotText: next }).click();
}
