import { appConstants } from '@/core/constants/appConstants';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { withinTime } from '@/core/utils/promises';
import {
  checkMultiple,
  checkNotifications,
  type PermissionMap,
  type PermissionName,
  requestMultiple,
} from '@/platform/device/permissions';
import { mandatoryPermissions, optionalPermissions } from './permissionLists';

/** Milliseconds for which a question may hold up the next one. Android can lose an answer. */
const longestQuestion = 60_000;

let last: Promise<unknown> = Promise.resolve();

/** Questions that the driver has not answered yet, by the permissions that they ask for. */
const underWay = new Map<string, Promise<PermissionMap | false>>();

/** Asks the driver. Resolves with false when there is nothing to ask for, or when the platform fails. */
export async function requestPermission(names: readonly PermissionName[]): Promise<PermissionMap | false> {
  if (names.length === 0) return false;
  const key = names.join();
  // A second caller shares the first one's question: a driver who refuses must not be asked the same again at once.
  const answer = underWay.get(key) ?? ask(names).finally(() => underWay.delete(key));
  underWay.set(key, answer);
  return answer;
}

async function ask(names: readonly PermissionName[]): Promise<PermissionMap | false> {
  try {
    return await askInTurn(() => requestMultiple(names));
  } catch (error) {
    logger.error(LogFeatures.GENERAL, 'PermissionHelper | requestPermission | exception', String(error));
    return false;
  }
}

/**
 * Lets the system ask the driver something once its last question is answered. Android shows one question at a time,
 * and counts any other as refused for good.
 */
export function askInTurn<Answer>(ask: () => Promise<Answer>): Promise<Answer> {
  const answer = last.then(ask);
  last = last.then(() => withinTime(longestQuestion, answer)).catch(() => undefined);
  return answer;
}

/**
 * The status of all permissions that the app uses for this driver. Asks him only in the mode `requestPermissions`.
 * Rejects when the platform does not tell.
 */
export async function checkPermissionGrant(mode?: number): Promise<PermissionMap> {
  const ask =
    mode === appConstants.permissionGrantType.requestPermissions ? requestPermission : checkMultiple;
  try {
    return {
      ...(await ask(mandatoryPermissions())),
      ...(await ask(optionalPermissions())),
      notification: await checkNotifications(),
    };
  } catch (error) {
    throw new Error(`exception occurred while checking permission ${error}`, { cause: error });
  }
}

/** Counts refusals only: a permission that the platform does not know has a status of its own. */
export function isPermissionMissing(statuses: PermissionMap): boolean {
  return Object.values(statuses).some((status) => status === 'denied' || status === 'blocked');
}
