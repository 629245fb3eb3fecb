import { defineConfig } from '@playwright/test';

/** Roads through the phones' own bundles, on a played phone. `scripts/play-phones.mjs` brings the bundles. */
export default defineConfig({
  testMatch: '*.phone.ts',
  outputDir: '../../test-results/phones',
  timeout: 180_000,
  expect: { timeout: 30_000 },
  fullyParallel: true,
  workers: 3,
  forbidOnly: !!process.env.CI,
  projects: [{ name: 'android' }, { name: 'ios' }],
});
