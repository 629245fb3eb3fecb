import { type PermissionMap, type PermissionName, requestMultiple } from '../../platform/permissions';
import { LogFeatures } from '../logging/LogFeatures';
import { logger } from '../logging/logger';
import { askInTurn } from './askInTurn';

/** What the driver is being asked for. */
const underWay = new Map<string, Promise<PermissionMap | false>>();

/** Asks the driver. Nothing to ask for, or a platform that fails, gives false. */
export async function requestPermission(names: readonly PermissionName[]): Promise<PermissionMap | false> {
  if (names.length === 0) return false;
  const key = names.join();
  // Who has just refused must not be asked the same at once again.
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
