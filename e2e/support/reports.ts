import { expect } from '@playwright/test';
import type { RunningServices } from '../../services/startServices';

interface Report {
  url: string;
  body: unknown;
}

/** The reports about the driver's work, in their order. */
export const reportsOf = ({ switches }: RunningServices): Report[] =>
  switches.arrived
    .filter(({ url, answered }) => url.startsWith('/v1/actions') && answered)
    .map(({ url, body }) => ({ url, body }));

/** Waits until the last report is the end of a workflow. */
export async function closingArrives(services: RunningServices): Promise<void> {
  await expect.poll(() => reportsOf(services).at(-1)?.url).toBe('/v1/actions/closequestionpath');
}

/** The ids of the messages for which `what` was reported. */
export const told = ({ switches }: RunningServices, what: string) =>
  switches.arrived
    .filter(({ url }) => url === '/v2/api/messages/update')
    .map(({ body }) => body as { status: string; messageId: number })
    .filter(({ status }) => status === what)
    .map(({ messageId }) => messageId);
