import { defineConfig } from '@playwright/test';
import { findBrowser } from './e2e/support/findBrowser.ts';

const browser = await findBrowser();

/** Roads through the running app, as a driver walks them. Each starts the outside services for itself. */
export default defineConfig({
  testDir: 'e2e',
  // Only backstops, for a machine that is many times slower than usual: no road counts on a time.
  timeout: 900_000,
  expect: { timeout: 90_000, toPass: { timeout: 180_000 } },
  fullyParallel: true,
  workers: 3,
  forbidOnly: !!process.env.CI,
  use: {
    baseURL: process.env.CORVANTA_SERVED_AT,
    // Without a graphics card, playing one for every frame costs as much as all the rest. Maps still get theirs.
    launchOptions: { ...browser, args: [...(browser.args ?? []), '--disable-gpu-compositing'] },
    screenshot: 'only-on-failure',
    actionTimeout: 90_000,
    navigationTimeout: 90_000,
  },
  projects: [
    { name: 'phone', use: { viewport: { width: 400, height: 800 }, hasTouch: true } },
    { name: 'tablet', use: { viewport: { width: 1280, height: 800 }, hasTouch: true } },
  ],
  webServer: {
    command: 'node scripts/serve-web.mjs',
    env: { CORVANTA_WEB_PORT: '0' },
    // Playwright hands the address on to the roads, as a setting of that name.
    wait: { stdout: /served at (?<corvanta_served_at>\S+)\n/ },
    timeout: 600_000,
  },
});
