import { ActivitiesPage } from '../pages/ActivitiesPage';
import { LinkVehiclePage } from '../pages/LinkVehiclePage';
import { PrivacyPolicyPage } from '../pages/PrivacyPolicyPage';
import { SignInPage } from '../pages/SignInPage';
import { WorkflowPage } from '../pages/WorkflowPage';
import { letTimePass } from '../support/letTimePass';
import { beginShift } from '../support/startWork';
import { driveOn } from '../support/vehicle';
import type { Tour } from './Tour';

const truck = { id: 12, code: '123' };
const signIn = (page: Tour['page']) => new SignInPage(page).signIn('anna@corvanta.test', 'Trucks-2024');

/** To be called after `takeTheWheel`. Ends on the road. */
export async function missingPermission({ page, see }: Tour): Promise<void> {
  await page.goto('/');
  await new PrivacyPolicyPage(page).accept();
  await page.evaluate(() => localStorage.setItem('corvanta-permissions', '{"CAMERA":"blocked"}'));
  await signIn(page);
  await see('missing permission', 'goToSettings');
  await page.evaluate(() => localStorage.removeItem('corvanta-permissions'));
  await page.reload();
  await new LinkVehiclePage(page).link(truck.code);
  await beginShift(page);
}

export async function reminders({ page, see, tap, words }: Tour): Promise<void> {
  const activities = new ActivitiesPage(page);
  const workflow = new WorkflowPage(page);
  await activities.isShown();
  await driveOn(page, 2, 15, 52.1);
  await driveOn(page, 1, 80, 52.2);
  await driveOn(page, 30, 0, 52.8);
  await driveOn(page, 1.1, 0, 52.8);
  await letTimePass(page, 180_000);
  await see('standing, activity unknown', 'whatHappensGoToActButton');
  await tap('whatHappensGoToActButton');

  await activities.start('Border');
  await workflow.isAsked('Which country do you enter?');
  await workflow.saveAndLeave();
  await activities.isShown();
  await driveOn(page, 2, 15, 52.9);
  await driveOn(page, 1, 80, 53);
  const gotIt = words('questionPath.incompleteWorkflowPopup.actionGotIt', 'Got it!');
  await see('driving, reminder', gotIt);
  await gotIt.click();
  await see('driving, activities', 'ongoingActivity');
  await driveOn(page, 30, 0, 53.4);
  await driveOn(page, 1.1, 0, 53.4);
  await letTimePass(page, 180_000);
  await see('standing, reminder', 'incompleteWorkflowActionGotoWf');
}

/** Another driver takes the vehicle. */
export async function takenVehicle({ page, services, see, tap }: Tour): Promise<void> {
  const Message = { SessionId: 's-1', Date: new Date().toISOString() };
  services.realTime.publish(truck.id, { Type: 'ForcedLogout', Message });
  await see('signed out by another driver', 'vehicleItem');
  await tap('goToSignIn');
  await signIn(page);
  await see('vehicle code, earlier vehicles', 'vehicleItem');
}
