import { LogFeatures } from '../../logging/LogFeatures';
import { logger } from '../../logging/logger';
import { store } from '../../store/store';
import { getTimestampFromEvent } from '../../utils/dateTimeUtils';
import type { DriverLinkEvent } from '../../vehiclelink/vehicleLinkTypes';

/** Whether nothing newer is known of the driver's vehicle. */
export async function isLatestUnlinkEvent(record: DriverLinkEvent): Promise<boolean> {
  const recentTime = getTimestampFromEvent(store.getState().linkVehicleReducer.recentDriverStatus);
  const unlinkTime = getTimestampFromEvent(record);
  const isLatest = unlinkTime > recentTime;
  logger.info(
    LogFeatures.PUSH_NOTIFICATION,
    'RealTimeEvents  | onNotification | unlink timestamp validation',
    'unlinkTimestamp :',
    unlinkTime,
    'recentTimeStamp :',
    recentTime,
    'unlinkTimestamp > recentTimeStamp :',
    isLatest,
  );
  return isLatest;
}
