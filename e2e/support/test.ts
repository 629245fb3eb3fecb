import { test as plain } from '@playwright/test';
import { type RunningServices, startServices } from '../../services/startServices';

const addressInApp = 'http://localhost:8787';

/** Each road has the outside services for itself, and sees what they got. */
export const test = plain.extend<{ services: RunningServices }>({
  permissions: ['geolocation', 'notifications', 'camera'],
  geolocation: { latitude: 52.09, longitude: 5.12 },
  services: [
    async ({ context }, use) => {
      const services = await startServices();
      await context.route(`${addressInApp}/**`, (route) =>
        route.continue({ url: route.request().url().replace(addressInApp, services.url) }),
      );
      await use(services);
      await context.unrouteAll({ behavior: 'ignoreErrors' });
      await services.stop();
    },
    { auto: true },
  ],
});

export { expect } from '@playwright/test';
