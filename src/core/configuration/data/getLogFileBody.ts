import { getLogType } from './logFeatureTypes';

export interface LogFileBody {
  vehicleId: string;
  type: 'plyxsolo';
  dateTime: string;
  /** Gzip in base64. */
  file: string;
  feature: string;
}

export function getLogFileBody(vehicleId: string | number, file: string, featureName: string): LogFileBody {
  return {
    vehicleId: String(vehicleId),
    type: 'plyxsolo',
    dateTime: new Date().toISOString(),
    file,
    feature: getLogType(featureName),
  };
}
