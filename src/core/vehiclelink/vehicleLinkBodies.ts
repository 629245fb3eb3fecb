import type { VehicleLinkContexts } from './vehicleLinkTypes';

export function getVehicleLinkBody({ code }: VehicleLinkContexts['LINK_VEHICLE']): string {
  return JSON.stringify({ vehicleCode: code, customerId: 1 });
}

export function getVehicleUnlinkBody({ vehicleId }: VehicleLinkContexts['UNLINK_VEHICLE']): string {
  return JSON.stringify({ vehicleId });
}

export function getQilVehicleLinkBody(context: VehicleLinkContexts['LINK_QIL_VEHICLE']): string {
  const { organizationId, assetId, driverId, asyncCall } = context;
  return JSON.stringify({ organizationId, assetId, driverId, asyncCall });
}

export function getLoglineBody(context: VehicleLinkContexts['LOG_LINE']): string {
  const { vehicleId, type, dateTime, feature, line } = context;
  return JSON.stringify({ vehicleId, type, dateTime, feature, line });
}
