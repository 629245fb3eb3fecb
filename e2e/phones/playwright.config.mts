import { defineConfig } from '@playwright/test';

/** Roads through the phones' own bundles, on a played phone. `scripts/play-phones.mjs` brings the bundles. */
export default defineConfig({
  testMatch: '*.phone.ts',
  outputDir: '../../test-results/phones',
  // Only backstops, for a machine that is many times slower than usual.
  timeout: 900_000,
  expect: { timeout: 90_000 },
  fullyParallel: true,
  workers: 3,
  forbidOnly: !!process.env.CI,
  projects: [{ name: 'android' }, { name: 'ios' }],
});
