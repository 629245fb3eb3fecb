import { gunzipSync } from 'node:zlib';
import { type Router, refusal, type ServiceAnswer } from '../Router';
import { withToken } from '../withToken';

/** The log files and state of health that a device reports. */
export function addDeviceRoutes(router: Router): void {
  router.on(
    'POST',
    '/v1/device/logfile',
    withToken(({ body }) => {
      const { vehicleId, file, feature } = (body ?? {}) as Record<string, unknown>;
      if (!vehicleId) return refusal(400, 'The vehicle is missing', 'vehicleId');
      if (!feature) return refusal(400, 'The feature is missing', 'feature');
      return readLogFile(file);
    }),
  );
  router.on(
    'POST',
    '/v1/drivers/me/sensorsData',
    withToken(({ body }) => {
      const { vehicleId, sensorData } = (body ?? {}) as Record<string, unknown>;
      if (!vehicleId || !sensorData) return refusal(400, 'The vehicle or its data is missing');
      return { body: {} };
    }),
  );
}

function readLogFile(file: unknown): ServiceAnswer {
  try {
    const lines =
      gunzipSync(Buffer.from(String(file), 'base64'))
        .toString()
        .split('\n').length - 1;
    return { body: { lines } };
  } catch {
    return refusal(400, 'The log file is not a gzip file in base64', 'file');
  }
}
