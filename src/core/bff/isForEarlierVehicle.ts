import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';

/**
 * Whether an answer is about another vehicle than the linked one. On a weak network it takes its time, and a queued
 * request can wait for two days: until then the driver may have taken another vehicle.
 */
export function isForEarlierVehicle(context: unknown): boolean {
  const { vehicleId } = (context ?? {}) as { vehicleId?: number | string };
  const linkedId = store.getState().auth.vehicle?.id;
  if (vehicleId === undefined || String(vehicleId) === String(linkedId)) return false;
  const text = `isForEarlierVehicle | answer for vehicle ${vehicleId} ignored, linked now: ${linkedId}`;
  logger.info(LogFeatures.COMMUNICATION, text);
  return true;
}
