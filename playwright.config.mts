import { defineConfig } from '@playwright/test';
import { findBrowser } from './e2e/support/findBrowser.ts';

const appPort = Number(process.env.CORVANTA_WEB_PORT ?? 8090);
const browser = await findBrowser();

/** Roads through the running app, as a driver walks them. Each starts the outside services for itself. */
export default defineConfig({
  testDir: 'e2e',
  // A road waits, as a driver does, before it taps twice at one place: that would be a double tap.
  timeout: 90_000,
  // A busy machine stores an instruction set more slowly than any phone.
  expect: { timeout: 20_000 },
  fullyParallel: true,
  workers: 3,
  forbidOnly: !!process.env.CI,
  // A machine that others use too can be slow for a moment; what passes only then is listed as flaky.
  retries: process.env.CI ? 1 : 0,
  use: {
    baseURL: `http://localhost:${appPort}`,
    launchOptions: browser,
    screenshot: 'only-on-failure',
    // Recording makes a road several times slower. `--trace on` asks for it.
    trace: 'on-first-retry',
  },
  projects: [
    { name: 'phone', use: { viewport: { width: 400, height: 800 }, hasTouch: true } },
    { name: 'tablet', use: { viewport: { width: 1280, height: 800 }, hasTouch: true } },
  ],
  webServer: {
    command: 'node scripts/serve-web.mjs',
    port: appPort,
    timeout: 120_000,
    reuseExistingServer: !process.env.CI,
  },
});
