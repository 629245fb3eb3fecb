import { type PermissionMap, type PermissionName, requestMultiple } from '../../platform/permissions';
import { LogFeatures } from '../logging/LogFeatures';
import { logger } from '../logging/logger';

/** Asks the driver. Nothing to ask for, or a platform that fails, gives false. */
export async function requestPermission(names: readonly PermissionName[]): Promise<PermissionMap | false> {
  if (names.length === 0) return false;
  try {
    return await requestMultiple(names);
  } catch (error) {
    logger.error(LogFeatures.GENERAL, 'PermissionHelper | requestPermission | exception', String(error));
    return false;
  }
}
