import type { Page } from '@playwright/test';
import { ActivitiesPage } from '../pages/ActivitiesPage';
import { ProfileCard } from '../pages/ProfileCard';
import { WorkflowPage } from '../pages/WorkflowPage';

/** A driver of the older platform taps "Sign out" and answers the questions at the end of his shift. */
export async function endShift(page: Page, midway?: () => Promise<unknown>): Promise<void> {
  await new ActivitiesPage(page).isShown();
  const profile = new ProfileCard(page);
  await profile.open();
  await profile.signOut();
  const workflow = new WorkflowPage(page);
  await workflow.type('Odometer at the end of your shift', '120700');
  await workflow.isAsked('200 kilometres');
  await midway?.();
  await workflow.goOn();
  await workflow.choose('Do you leave the trailer here?', 'No');
  await workflow.choose('Do you hand in the key?', 'No');
  await workflow.confirm();
}
