import { defineConfig } from '@playwright/test';
import { findBrowser } from './e2e/support/findBrowser.ts';

const browser = await findBrowser();

/** Roads through the running app, as a driver walks them. Each road starts its own outside services. */
export default defineConfig({
  testDir: 'e2e',
  // Only a safety net, for a very slow machine. No road depends on a timeout.
  timeout: 900_000,
  expect: { timeout: 90_000, toPass: { timeout: 180_000 } },
  fullyParallel: true,
  workers: 3,
  forbidOnly: !!process.env.CI,
  use: {
    baseURL: process.env.CORVANTA_SERVED_AT,
    // Without a graphics card, composing each frame takes as much time as everything else. Maps can still use WebGL.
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
    // Playwright sets an environment variable of this name, from which the roads read the address.
    wait: { stdout: /served at (?<corvanta_served_at>\S+)\n/ },
    timeout: 600_000,
  },
});
