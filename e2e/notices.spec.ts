import type { AnswerRule } from '../services/TestSwitches';
import { ActivitiesPage } from './pages/ActivitiesPage';
import { PrivacyPolicyPage } from './pages/PrivacyPolicyPage';
import { ProfileCard } from './pages/ProfileCard';
import { SignInPage } from './pages/SignInPage';
import { VehiclesPage } from './pages/VehiclesPage';
import { WorkflowPage } from './pages/WorkflowPage';
import { changeServices } from './support/changeServices';
import { loseNetworkAt, setNetwork } from './support/network';
import { closingArrives, reportsOf } from './support/reports';
import { shortenTokens } from './support/shortenTokens';
import { openVehicles } from './support/signInWithVehicle';
import { startWork } from './support/startWork';
import { expect, test } from './support/test';

test('a driver reads why the sign-in fails, and gets in when the reason is gone', async ({
  page,
  services,
}) => {
  await page.goto('/');
  await new PrivacyPolicyPage(page).accept();
  const signIn = new SignInPage(page);
  await signIn.signIn('ben@corvanta.test', 'wrong');
  await expect(signIn.notice).toHaveText('The email or password is not correct.');
  services.switches.answerWith({ path: '/oauth/token', hangUp: 'before' });
  await signIn.signIn('ben@corvanta.test', 'Trailers-2024');
  await expect(signIn.notice).toContainText('The sign-in service does not answer.');
  services.switches.answerNormally();
  services.switches.answerWith({ path: '/v2/api/preferences', hangUp: 'before' });
  await signIn.button.click();
  await expect(page.getByTestId('email')).toHaveValue('');
  await expect(signIn.notice).toContainText('The sign-in service does not answer.');
  await setNetwork(page, false);
  await expect(signIn.notice).toContainText('You are offline.');
  await setNetwork(page, true);
  services.switches.answerNormally();
  await signIn.signIn('emma@corvanta.test', 'Coaches-2024');
  await expect(signIn.notice).toContainText('For driver app access');
  await signIn.signIn('ben@corvanta.test', 'Trailers-2024');
  await expect(page.getByText('Select vehicle')).toBeVisible();
});

test('a driver reads that another one has the vehicle, and takes the next', async ({ page, services }) => {
  const vehicles = await openVehicles(page);
  const body = { message: 'Vehicle not available', errors: [{ message: 'Vehicle not available' }] };
  services.switches.answerWith({ path: '/v2/api/action/link', status: 409, body, times: 1 });
  await vehicles.choose('a-102');
  await expect(page.getByRole('alert')).toHaveText('Another driver has CD-102. Choose another vehicle.');
  await vehicles.choose('a-104');
  await new ProfileCard(page).open();
  await expect(new ProfileCard(page).card).toContainText('GH-104');
});

test('a sign-in that runs out during the work is renewed, and when that fails nothing is lost', async ({
  page,
  services,
}) => {
  const expireToken = shortenTokens(page, services);
  await startWork(page);
  await closingArrives(services);
  await expireToken();
  await new ActivitiesPage(page).start('Loading');
  const reports = () => reportsOf(services).map(({ body }) => body);
  await expect.poll(reports).toContainEqual(expect.objectContaining({ actionId: '1003' }));
  const reportsSent = services.switches.arrived.filter(({ url }) => url === '/v1/actions');
  expect(reportsSent.at(-1)?.headers.authorization).not.toBe(reportsSent[0]?.headers.authorization);

  services.switches.answerWith({ path: '/oauth/token', hangUp: 'before', times: 1 });
  await expireToken();
  const workflow = new WorkflowPage(page);
  await workflow.type('Order number', '1234');
  await workflow.choose('What do you load?', 'Pallets');
  const answer = expect.objectContaining({ value: '1234' });
  const report = expect.objectContaining({ entryFeedbacks: expect.arrayContaining([answer]) });
  await expect.poll(reports).toContainEqual(report);

  // Only a refusal by the service ends the driver's session. Here it is just busy.
  services.switches.answerWith({ path: '/oauth/token', status: 429 });
  await expireToken();
  await workflow.type('How many?', '12');
  await workflow.choose('What do you load?', 'Pallets');
  services.switches.answerNormally();
  services.switches.answerWith({ path: '/oauth/token', status: 400, body: { error: 'invalid_grant' } });
  const signIn = new SignInPage(page);
  await expect(signIn.notice).toContainText('Your app access has been revoked.');
  services.switches.answerNormally();
  await signIn.signIn('anna@corvanta.test', 'Trucks-2024');
  const lastAnswer = expect.objectContaining({ value: '12' });
  const lastReport = expect.objectContaining({ entryFeedbacks: expect.arrayContaining([lastAnswer]) });
  await expect.poll(reports).toContainEqual(lastReport);
  // The workflow has ended with the session, and the office is told so.
  const closing = { action: expect.objectContaining({ id: '1003' }), reason: 'CanceledByDriver' };
  await expect.poll(reports).toContainEqual(expect.objectContaining(closing));
});

test('a driver whose access is taken away during the work is signed out and told so', async ({
  page,
  services,
}) => {
  const expireToken = shortenTokens(page, services);
  await openVehicles(page);
  await changeServices(services, 'driver', { username: 'ben@corvanta.test', features: [] });
  await expireToken();
  // The app notices it because it updates the vehicles on screen every few seconds.
  await expect(new SignInPage(page).notice).toContainText('Your app access has been revoked.');
});

test('on a slow network that comes and goes a driver reads the same reasons', async ({ page, services }) => {
  const { switches } = services;
  const slowDown = (...rules: AnswerRule[]) => {
    switches.answerNormally();
    for (const rule of [...rules, {}]) switches.answerWith({ ...rule, delay: 300 });
  };
  slowDown();
  await page.goto('/');
  await new PrivacyPolicyPage(page).accept();
  const signIn = new SignInPage(page);
  await loseNetworkAt(page, '/oauth/token', () => signIn.signIn('ben@corvanta.test', 'wrong'));
  await expect(signIn.notice).toContainText('You are offline.');
  await setNetwork(page, true);
  await signIn.signIn('ben@corvanta.test', 'wrong');
  await expect(signIn.notice).toHaveText('The email or password is not correct.');
  slowDown({ path: '/oauth/token', hangUp: 'before' });
  await signIn.signIn('ben@corvanta.test', 'Trailers-2024');
  await expect(signIn.notice).toContainText('The sign-in service does not answer.');

  const body = { message: 'Vehicle not available', errors: [{ message: 'Vehicle not available' }] };
  slowDown({ path: '/v2/api/action/link', status: 409, body });
  const expireToken = shortenTokens(page, services);
  await signIn.signIn('ben@corvanta.test', 'Trailers-2024');
  const vehicles = new VehiclesPage(page);
  await vehicles.openList();
  await expect(page.getByTestId('vehicle-a-102')).toBeVisible();
  await setNetwork(page, false);
  await expect(page.getByText('Connection to server lost. We will be right back.')).toBeVisible();
  await setNetwork(page, true);
  await vehicles.choose('a-102');
  await expect(page.getByRole('alert')).toHaveText('Another driver has CD-102. Choose another vehicle.');

  await setNetwork(page, false);
  await changeServices(services, 'driver', { username: 'ben@corvanta.test', features: [] });
  await expireToken();
  await setNetwork(page, true);
  await expect(signIn.notice).toContainText('Your app access has been revoked.');
});

test('a sign-in that runs out on a slow network that goes during its renewal loses nothing', async ({
  page,
  services,
}) => {
  const expireToken = shortenTokens(page, services);
  await startWork(page);
  await closingArrives(services);
  await expireToken();
  services.switches.answerWith({ delay: 300 });
  await new ActivitiesPage(page).start('Loading');
  const reports = () => reportsOf(services).map(({ body }) => body);
  await expect.poll(reports).toContainEqual(expect.objectContaining({ actionId: '1003' }));

  const workflow = new WorkflowPage(page);
  await expireToken();
  await loseNetworkAt(page, '/oauth/token', () => workflow.type('Order number', '1234'));
  await workflow.choose('What do you load?', 'Pallets');
  await workflow.type('How many?', '12');
  await workflow.isAsked('What do you load?');
  await setNetwork(page, true);
  const answer = expect.objectContaining({ value: '12' });
  const report = expect.objectContaining({ entryFeedbacks: expect.arrayContaining([answer]) });
  await expect.poll(reports).toContainEqual(report);
  await workflow.isAsked('What do you load?');
});
