import type { Activity } from './Activity';

/** The office takes activities on a vehicle only. */
export function isReported({ vehicle }: Activity): boolean {
  return Boolean(vehicle?.id);
}
