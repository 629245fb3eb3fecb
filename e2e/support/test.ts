import { test as plain } from '@playwright/test';
import { type RunningServices, startServices } from '../../services/startServices';
import { leadToServices } from './network';
import { watchApp } from './watchApp';

/** Each road has its own outside services, and can read the requests that have arrived. */
export const test = plain.extend<{ services: RunningServices; hasMapTiles: boolean }>({
  // Preparing the tiles takes seconds. A road that needs the base map sets this with `test.use`.
  hasMapTiles: [false, { option: true }],
  permissions: ['geolocation', 'notifications', 'camera'],
  geolocation: { latitude: 52.09, longitude: 5.12 },
  services: [
    async ({ context, hasMapTiles }, use) => {
      const services = await startServices(0, { hasMapTiles });
      // Every start renews the tokens, and a road may end the app before the new ones are saved.
      services.drivers.allowsReuse = true;
      // A road may skip days on the app's clock, but not on that of the services.
      services.drivers.tokenLifetime = 30 * 86_400;
      await leadToServices(context, services);
      await watchApp(context);
      await use(services);
      await context.unrouteAll({ behavior: 'ignoreErrors' });
      await services.stop();
    },
    { auto: true },
  ],
});

export { expect } from '@playwright/test';
