import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test as plain, type TestInfo } from '@playwright/test';
import { type RunningServices, startServices } from '../../services/startServices';
import { Driver } from './Driver';
import type { OperatingSystem } from './device/Device';
import { Phone } from './device/Phone';

interface Fixtures {
  services: RunningServices;
  phone: Phone;
  driver: Driver;
  /** Another device of the same driver. */
  secondPhone: Phone;
}

async function playPhone(
  { services }: Pick<Fixtures, 'services'>,
  use: (phone: Phone) => Promise<void>,
  { project }: TestInfo,
): Promise<void> {
  const os = project.name as OperatingSystem;
  const folder = join(process.env.CORVANTA_BUNDLES!, '_expo/static/js', os);
  const phone = new Phone(os, services.url, join(folder, readdirSync(folder)[0]!));
  await use(phone);
  phone.kill();
  phone.wipe();
  expect([...phone.faults]).toEqual([]);
}

/** Each road has a new phone and its own outside services. It fails at any fault of the app. */
export const test = plain.extend<Fixtures>({
  // biome-ignore lint/correctness/noEmptyPattern: Playwright reads from the pattern what a fixture needs
  services: async ({}, use) => {
    const services = await startServices();
    // Every start renews the tokens, and a road may end the app before the new ones are saved.
    services.drivers.allowsReuse = true;
    await use(services);
    await services.stop();
  },
  phone: playPhone,
  secondPhone: playPhone,
  driver: ({ phone }, use) => use(new Driver(phone)),
});

export { expect };
