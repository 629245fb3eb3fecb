import { defineConfig } from '@playwright/test';

/** Roads through the phones' own bundles on a simulated phone. `scripts/play-phones.mjs` builds the bundles. */
export default defineConfig({
  testMatch: '*.phone.ts',
  outputDir: '../../test-results/phones',
  // Only a safety net, for a very slow machine.
  timeout: 900_000,
  expect: { timeout: 90_000 },
  fullyParallel: true,
  workers: 3,
  forbidOnly: !!process.env.CI,
  projects: [{ name: 'android' }, { name: 'ios' }],
});
