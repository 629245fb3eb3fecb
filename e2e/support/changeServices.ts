import { expect } from '@playwright/test';
import type { RunningServices } from '../../services/startServices';

/** Changes a setting of the services. */
export async function changeServices(
  { url }: RunningServices,
  what: 'driver' | 'tokens',
  change: object,
): Promise<void> {
  const headers = { 'Content-Type': 'application/json' };
  await fetch(`${url}/test/${what}`, { method: 'POST', headers, body: JSON.stringify(change) });
}

/** Changes or plans a leg for Ben. Without fields, removes it. */
export async function planLeg({ url }: RunningServices, legId: string, fields?: object): Promise<void> {
  const request = { method: fields ? 'PUT' : 'DELETE', body: JSON.stringify(fields) };
  expect((await fetch(`${url}/test/legs/ben@corvanta.test/${legId}`, request)).ok).toBe(true);
}
