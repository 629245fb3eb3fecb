import { appConstants } from '../../constants/appConstants';
import { LogFeatures } from '../../logging/LogFeatures';
import { logger } from '../../logging/logger';
import { store } from '../../store/store';
import { vehicleLinkMessageTypes } from '../../vehiclelink/vehicleLinkMessageTypes';
import { vehicleLinkStateSender } from '../../vehiclelink/vehicleLinkStateSender';
import type { DriverLinkEvent } from '../../vehiclelink/vehicleLinkTypes';

/** Asks for the linked vehicle, or after a replay for whatever the platform says of the driver now. */
export async function vehicleLinkHandler(record: DriverLinkEvent): Promise<void> {
  logger.info(
    LogFeatures.PUSH_NOTIFICATION,
    'RealTimeEvents  | onNotification | vehicleLinkHelper | link payload',
    record,
  );
  const { assetId, linkEvent, validOldEvent } = record;
  if (validOldEvent) {
    const { driverId } = store.getState().auth;
    await vehicleLinkStateSender(vehicleLinkMessageTypes.getDriverStatus, { driverId, validOldEvent });
    return;
  }
  const isTachoLinked = linkEvent?.method === appConstants.linkType.tacho;
  await vehicleLinkStateSender(vehicleLinkMessageTypes.getAssetDetail, { assetId, isTachoLinked });
}
