import type { Page } from '@playwright/test';
import { ChatPages } from '../pages/ChatPages';
import { PrivacyPolicyPage } from '../pages/PrivacyPolicyPage';
import { SignInPage } from '../pages/SignInPage';
import { VehiclesPage } from '../pages/VehiclesPage';

export const ben = {
  id: 'usr-2002',
  name: 'Ben Carter',
  login: 'ben@corvanta.test',
  password: 'Trailers-2024',
  vehicle: 'a-102',
};
export const carla = {
  id: 'usr-2003',
  name: 'Carla Mendes',
  login: 'carla@corvanta.test',
  password: 'Tankers-2024',
  vehicle: 'a-104',
};

/** A driver opens the app for the first time and goes to the list of conversations. */
export async function startWithChat(page: Page, driver = ben): Promise<ChatPages> {
  await page.goto('/');
  await new PrivacyPolicyPage(page).accept();
  return signInToChat(page, driver);
}

/** The same for a driver who is on the sign-in page. */
export async function signInToChat(page: Page, driver = ben): Promise<ChatPages> {
  await new SignInPage(page).signIn(driver.login, driver.password);
  // Carla has accounts on both platforms.
  if (driver === carla) {
    await page.getByTestId('environment-v2').click();
    await page.getByTestId('continue').click();
  }
  const vehicles = new VehiclesPage(page);
  await vehicles.openList();
  await vehicles.choose(driver.vehicle);
  const chat = new ChatPages(page);
  await chat.tab.click();
  return chat;
}
