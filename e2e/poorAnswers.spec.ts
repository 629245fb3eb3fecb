/*
 * Answers the request for the instruction sets with an HTML page and status 200, and checks that
 * the app shows an error notice, also after a restart.
 */
import { ActivitiesPage } from './pages/ActivitiesPage';
import { reopenApp } from './support/reopenApp';
import { beginShift, linkVehicle } from './support/startWork';
import { expect, test } from './support/test';

test('a driver whose instruction set comes unreadable is told so, and gets it with the next try', async ({
  page,
  services,
}) => {
  const sets = { path: '/v1/instructionsets' };
  services.switches.answerWith({
    ...sets,
    status: 200,
    text: '<html>Please sign in to the guest network</html>',
  });
  await linkVehicle(page);
  const notice = page.getByTestId('errorStateView');
  await expect(notice).toBeVisible();
  await reopenApp(page);
  await expect(notice).toBeVisible();

  // The normal answer has to be back before the click, or the reload would get the same page
  // again.
  services.switches.answerNormally();
  await notice.getByRole('button', { name: 'Reload' }).click();
  await beginShift(page);
  await new ActivitiesPage(page).isShown();
});
