/*
 * Opens the app in two tabs of one browser context and checks that the later one shows a notice
 * until the first is closed.
 */
import { ProfileCard } from './pages/ProfileCard';
import { setNetwork } from './support/network';
import { reopenApp } from './support/reopenApp';
import { signInWithVehicle } from './support/signInWithVehicle';
import { expect, test } from './support/test';

test('a second tab waits for the first, and spoils nothing of what that one saves', async ({
  page,
  context,
}) => {
  const openSecondTab = async () => {
    const tab = await context.newPage();
    await tab.goto('/');
    await expect(tab.getByText('Corvanta is open in another tab')).toBeVisible();
    return tab;
  };
  await signInWithVehicle(page);

  await (await openSecondTab()).close();
  // The first tab saves this change.
  await setNetwork(page, false);
  // With the network off, the reopened app depends on what the first tab has saved.
  await reopenApp(page);
  await new ProfileCard(page).isReachable();

  await setNetwork(page, true);
  const tab = await openSecondTab();
  // Closing the first tab lets the waiting one go on without a reload.
  await page.close();
  await expect(tab.getByRole('dialog')).toBeHidden();
  await new ProfileCard(tab).isReachable();
});
