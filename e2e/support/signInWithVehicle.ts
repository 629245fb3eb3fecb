import type { Page } from '@playwright/test';
import { PrivacyPolicyPage } from '../pages/PrivacyPolicyPage';
import { ProfileCard } from '../pages/ProfileCard';
import { SignInPage } from '../pages/SignInPage';
import { VehiclesPage } from '../pages/VehiclesPage';

/** A driver of the fleet platform opens the app for the first time and gets to the list of vehicles. */
export async function openVehicles(page: Page): Promise<VehiclesPage> {
  await page.goto('/');
  await new PrivacyPolicyPage(page).accept();
  await new SignInPage(page).signIn('ben@corvanta.test', 'Trailers-2024');
  const vehicles = new VehiclesPage(page);
  await vehicles.openList();
  return vehicles;
}

/** Also takes a vehicle. */
export async function signInWithVehicle(page: Page): Promise<void> {
  await (await openVehicles(page)).choose('a-102');
  await new ProfileCard(page).isReachable();
}
