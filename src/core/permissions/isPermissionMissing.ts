import type { PermissionMap } from '../../platform/permissions';

/** A status that the platform gives to what it does not know is no refusal. */
export function isPermissionMissing(statuses: PermissionMap): boolean {
  return Object.values(statuses).some((status) => status === 'denied' || status === 'blocked');
}
