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

/** How long a question may hold up the next one. Android can lose the answer to one. */
const longestQuestion = 60_000;

let last: Promise<unknown> = Promise.resolve();

/** What the driver is being asked for. */
const underWay = new Map<string, Promise<PermissionMap | false>>();

/** Asks the driver. Nothing to ask for, or a platform that fails, gives false. */
export async function requestPermission(names: readonly PermissionName[]): Promise<PermissionMap | false> {
  if (names.length === 0) return false;
  const key = names.join();
  // A driver who has just refused must not be asked the same again at once.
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
 * and takes any other for refused for good.
 */
export function askInTurn<Answer>(ask: () => Promise<Answer>): Promise<Answer> {
  const answer = last.then(ask);
  last = last.then(() => withinTime(longestQuestion, answer)).catch(() => undefined);
  return answer;
}

/**
 * The status of everything that this driver's app uses. Asks the driver only in the mode `requestPermissions`;
 * rejects when the platform does not tell.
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

/** A status that the platform gives to what it does not know is no refusal. */
export function isPermissionMissing(statuses: PermissionMap): boolean {
  return Object.values(statuses).some((status) => status === 'denied' || status === 'blocked');
}
