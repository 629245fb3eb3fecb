import type { Browser, BrowserContext } from '@playwright/test';
import { leadToServices } from '~/e2e/support/network';
import type { RunningServices } from '~/services/startServices';
import { servedApp } from './servedApp';

/** A new browser context without any data of the app, with its own outside services. */
export async function openApp(
  browser: Browser,
  services: RunningServices,
  viewport = { width: 400, height: 800 },
): Promise<BrowserContext> {
  const context = await browser.newContext({
    baseURL: await servedApp(),
    viewport,
    hasTouch: true,
    permissions: ['geolocation', 'notifications', 'camera'],
  });
  context.setDefaultTimeout(120_000);
  await leadToServices(context, services);
  return context;
}
