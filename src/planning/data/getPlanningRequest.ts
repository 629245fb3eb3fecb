import type { Action } from 'questionpath';
import { driverBFFRoutes } from '@/core/bff/driverBFFRoutes';
import { getRandomVehicleTransferId } from '@/core/utils/clientIds';
import { getPlanningLevelMapping, PlanningIdTypes, PlanningLevels } from '@/planningstore/PlanningLevels';
import { PlanningStatus } from '@/planningstore/PlanningStatus';
import { planningMessageTypes as types } from './PlanningMessage';

/** The subject of a request: a vehicle, an item of the planning, or an item that the driver adds. */
export interface PlanningRequestItem {
  vehicleId?: unknown;
  PlanningId?: number;
  PlanningLevelId?: number;
  StartActionId?: number;
  EndActionId?: number;
  planningLevelId?: number;
  vehiclePlanningId?: number;
  parentPlanningId?: number;
  parentPlanningIdType?: number;
  actionId?: number;
  display?: string;
}

export interface PlanningRequestDetails {
  linkedVehicleId?: number | string;
  isStart?: boolean;
  position?: { latitude?: number; longitude?: number };
  action?: Pick<Action, 'id'>;
  time?: Date | string;
}

/** The route and the body of a request; nothing for other types. */
export function getPlanningRequest(
  messageType: string,
  item: PlanningRequestItem,
  details: PlanningRequestDetails,
): { route: string; body: object } | undefined {
  const { linkedVehicleId: vehicleId, position } = details;
  const reportStatus = (status: PlanningStatus) => ({
    route: driverBFFRoutes.updatePlanning,
    body: {
      vehicleId,
      vehicleTransferId: getRandomVehicleTransferId(),
      statuses: [{ planningId: item.PlanningId, planningIdType: PlanningIdTypes.Server, status }],
    },
  });
  switch (messageType) {
    case types.requestSyncPlanning:
      return { route: driverBFFRoutes.requestSyncPlanning, body: { vehicleId: item.vehicleId } };
    case types.startTrips:
    case types.startPlaces:
      return reportStatus(PlanningStatus.Started);
    case types.stopTrips:
    case types.stopPlaces:
      return reportStatus(PlanningStatus.Finished);
    case types.discardActivity:
      return reportStatus(PlanningStatus.NonExisting);
    case types.startConsultation:
      return {
        route: driverBFFRoutes.startConsultation,
        body: {
          actionId: getActionId(item, details),
          createTimeStamp: details.time,
          planningId: item.PlanningId,
          planningIdType: PlanningIdTypes.Server,
          vehicleId,
        },
      };
    case types.createPlanningItem: {
      const { planningLevelId, vehiclePlanningId, parentPlanningId, parentPlanningIdType } = item;
      const { longitude, latitude } = position ?? {};
      return {
        route: driverBFFRoutes.createPlanningItem,
        body: {
          vehicleId,
          planningLevelId,
          vehiclePlanningId,
          parentPlanningId,
          parentPlanningIdType,
          actionId: item.actionId,
          display: item.display,
          location: { longitude, latitude, validPosition: 0, heading: 0 },
        },
      };
    }
    default:
      return undefined;
  }
}

function getActionId(item: PlanningRequestItem, { isStart, action }: PlanningRequestDetails) {
  if (getPlanningLevelMapping(item.PlanningLevelId) === PlanningLevels.Place) return action?.id;
  return isStart ? item.StartActionId : item.EndActionId;
}
