import { expect } from '@playwright/test';
import type { RunningServices } from '../../services/startServices';

/** Turns one of the services' own switches. */
export async function changeServices(
  { url }: RunningServices,
  what: 'driver' | 'tokens',
  change: object,
): Promise<void> {
  const headers = { 'Content-Type': 'application/json' };
  await fetch(`${url}/test/${what}`, { method: 'POST', headers, body: JSON.stringify(change) });
}

/** The office changes or plans a leg of Ben's; without fields it takes the leg away. */
export async function planLeg({ url }: RunningServices, legId: string, fields?: object): Promise<void> {
  const request = { method: fields ? 'PUT' : 'DELETE', body: JSON.stringify(fields) };
  expect((await fetch(`${url}/test/legs/ben@corvanta.test/${legId}`, request)).ok).toBe(true);
}
