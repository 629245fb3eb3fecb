import { BaseReceiver } from '@/core/bff/BaseReceiver';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { planningMessageTypes as types } from './PlanningMessage';

const reportTypes: readonly string[] = [
  types.startTrips,
  types.stopTrips,
  types.startPlaces,
  types.stopPlaces,
  types.createPlanningItem,
  types.createPlanningStatus,
];

/**
 * Logs what the backend refuses. The planning itself comes over the vehicle's real-time channel, and never in an
 * answer.
 */
export class PlanningReceiver extends BaseReceiver {
  getMessageTypes(): readonly string[] {
    return Object.values(types);
  }

  override parseSuccess(messageType: string): void {
    if (reportTypes.includes(messageType)) return;
    logger.warn(LogFeatures.COMMUNICATION, 'PlanningReceiver | Unknown message type:', messageType);
  }
}
