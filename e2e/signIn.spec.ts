import { ActivitiesPage } from './pages/ActivitiesPage';
import { SignInPage } from './pages/SignInPage';
import { WorkflowPage } from './pages/WorkflowPage';
import { endShift } from './support/endShift';
import { setNetwork } from './support/network';
import { closeApp, reopenApp } from './support/reopenApp';
import { reportsOf } from './support/reports';
import { linkVehicle, startReportedWork, startWork } from './support/startWork';
import { expect, test } from './support/test';
import { withoutHurry } from './support/watchApp';

test('a driver accepts the policy, links the vehicle, is still at work after a restart, and signs out when all has arrived', async ({
  page,
  services,
}) => {
  await startReportedWork(page, services);
  await reopenApp(page);
  await new ActivitiesPage(page).isShown();
  // Only the tokens are renewed. There is no second sign-in or start of the shift.
  const requests = () => services.switches.arrived.map(({ method, url }) => `${method} ${url}`);
  await expect.poll(requests).toContain('POST /oauth/token');
  expect(requests()).not.toContain('POST /v1/actions');
  expect(requests()).not.toContain('POST /v1/drivers/me/login');

  services.switches.answerWith({ path: '/v1/actions', status: 503 });
  await endShift(page);
  await expect(page.getByText('Not everything has been sent yet.')).toBeVisible();
  // Keeps the app from trying again before the driver taps.
  await withoutHurry(page, async () => {
    services.switches.arrived = [];
    services.switches.answerNormally();
    await page.getByRole('button', { name: 'Try again' }).click();
  });
  await expect(new SignInPage(page).button).toBeVisible();
  const answers = expect.arrayContaining([expect.objectContaining({ value: '120700' })]);
  expect(reportsOf(services).map(({ body }) => body)).toEqual(
    expect.arrayContaining([
      expect.objectContaining({ actionId: '1102' }),
      expect.objectContaining({ entryFeedbacks: answers }),
      expect.objectContaining({ reason: 'ClosedByDriver' }),
    ]),
  );
});

test('a driver gets to work with a slow network that goes away before the instruction set is there', async ({
  page,
  context,
  services,
}) => {
  // For each request, the first matching rule applies.
  services.switches.answerWith({ path: '/v1/instructionsets', hangUp: 'before' });
  services.switches.answerWith({ delay: 300 });
  await linkVehicle(page);
  await expect
    .poll(() => services.switches.arrived.some(({ url }) => url.includes('instructionsets')))
    .toBe(true);
  await context.setOffline(true);
  services.switches.answerNormally();
  services.switches.answerWith({ delay: 300 });
  await context.setOffline(false);
  await new WorkflowPage(page).isAsked('Check your vehicle before you leave.');
  await reopenApp(page);
  await new WorkflowPage(page).isAsked('Check your vehicle before you leave.');
});

test('a driver whose access was taken away in the night is told so in the morning', async ({
  page,
  services,
}) => {
  await startWork(page);
  await closeApp(page);
  services.switches.answerWith({ path: '/oauth/token', status: 403, body: { error: 'invalid_grant' } });
  await page.goto('/');
  await expect(page.getByText('Your app access has been revoked.')).toBeVisible();
  await expect(page.getByTestId('signIn')).toBeVisible();
});

test('a driver opens the app without network and works; the office hears of it when the network returns', async ({
  page,
  services,
}) => {
  await startWork(page);
  await setNetwork(page, false);
  await reopenApp(page);
  await new ActivitiesPage(page).start('Loading');
  await new WorkflowPage(page).isAsked('Order number');
  await reopenApp(page);
  await new WorkflowPage(page).isAsked('Order number');
  await setNetwork(page, true);
  const bodies = () => reportsOf(services).map(({ body }) => body);
  await expect.poll(bodies).toContainEqual(expect.objectContaining({ actionId: '1003' }));
});

test('a driver whose app was closed before the instruction set came gets it at the next start', async ({
  page,
  services,
}) => {
  services.switches.answerWith({ path: '/v1/instructionsets', hangUp: 'before' });
  await linkVehicle(page);
  const isAskedFor = () => services.switches.arrived.some(({ url }) => url.startsWith('/v1/instructionsets'));
  await expect.poll(isAskedFor).toBe(true);
  await closeApp(page);
  services.switches.answerNormally();
  await page.goto('/');
  await new WorkflowPage(page).isAsked('Check your vehicle before you leave.');
});
