import { isPlainRecord } from 'component-kit/utils/isPlainRecord';
import { inShapeOf } from '@/core/utils/inShapeOf';
import { requestBody } from '@/servicetimes/state/requestBody';
import type { DriverPreferences } from './DriverPreferences';

/**
 * The driver's record, with defaults for missing fields: a new driver has not chosen anything yet. Nothing if the
 * answer is no record, for example the page of a gateway.
 */
export function readPreferences(answer: unknown): DriverPreferences | undefined {
  if (!isPlainRecord(answer)) return undefined;
  const record = inShapeOf(requestBody, answer);
  const { driverId } = record;
  const isId = typeof driverId === 'string' || typeof driverId === 'number';
  const { driverLanguage, ...profile } = record.driverPreferences.profile ?? {};
  return {
    ...record,
    driverId: isId ? driverId : undefined,
    driverPreferences: {
      ...record.driverPreferences,
      profile: typeof driverLanguage === 'string' ? { ...profile, driverLanguage } : profile,
    },
  };
}
