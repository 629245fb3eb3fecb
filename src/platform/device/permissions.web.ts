import type { PermissionMap, PermissionName, PermissionStatus } from './permissions';

/**
 * A browser asks for each permission when it is needed, so here they all count as granted. To see the app without one,
 * set it in the page's storage: `localStorage['corvanta-permissions'] = '{"CAMERA":"blocked"}'`.
 */
const key = 'corvanta-permissions';

const statusOf = (name: PermissionName | 'notification'): PermissionStatus =>
  (JSON.parse(localStorage.getItem(key) ?? '{}') as PermissionMap)[name] ?? 'granted';

export async function checkMultiple(names: readonly PermissionName[]): Promise<PermissionMap> {
  return Object.fromEntries(names.map((name) => [name, statusOf(name)]));
}

export const requestMultiple = checkMultiple;

export const checkNotifications = async (): Promise<PermissionStatus> => statusOf('notification');
