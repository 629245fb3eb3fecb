import type { PermissionMap, PermissionName, PermissionStatus } from './permissions';

/** For tests: all statuses other than "granted", the permissions that were asked for, and an error of the platform. */
export const permissions: { statuses: PermissionMap; requested: PermissionName[]; error?: Error } = {
  statuses: {},
  requested: [],
};

export async function checkMultiple(names: readonly PermissionName[]): Promise<PermissionMap> {
  if (permissions.error) throw permissions.error;
  return Object.fromEntries(names.map((name) => [name, permissions.statuses[name] ?? 'granted']));
}

export function requestMultiple(names: readonly PermissionName[]): Promise<PermissionMap> {
  permissions.requested.push(...names);
  return checkMultiple(names);
}

export async function checkNotifications(): Promise<PermissionStatus> {
  if (permissions.error) throw permissions.error;
  return permissions.statuses.notification ?? 'granted';
}
