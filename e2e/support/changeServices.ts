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
