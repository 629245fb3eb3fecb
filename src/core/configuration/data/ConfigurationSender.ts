/*
 * Builds the requests of the configuration area and hands them to the BFF client. buildMessage
 * picks route, method and body by message type, and ConfigurationSender passes its result on
 * without waiting for delivery. A failure while building rejects to the caller; a failure while
 * sending is only logged. Answers do not come back through this code: the message carries its type
 * and extraData for whoever handles them.
 */
import { BFFClient } from '@/core/bff/BFFClient';
import { BffMessage, messagePriorities } from '@/core/bff/BffMessage';
import { driverBFFRoutes } from '@/core/bff/driverBFFRoutes';
import { httpActions } from '@/core/bff/HttpResponse';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { fetchConnectionType } from '@/core/utils/sharedUtils';
import { deviceInfo } from '@/platform/device/deviceInfo';
import { configurationMessageTypes } from './configurationMessageTypes';
import { getLogType } from './logFeatureTypes';

/**
 * Both values are URL-encoded into the query string, and the request has no body.
 */
export interface SettingsRequest {
  vehicleId: string | number;
  deviceType: string;
}

/** Comes back with the answer to an upload, so that the file can be deleted. */
export interface LogFileContext {
  /**
   * The app's own feature name. The upload carries the code that getLogType gives for it.
   */
  featureName: string;
  /** The file's entry in the log folder. */
  fileName: { name: string; path: string };
}

/**
 * Asks for a vehicle's settings (with a `SettingsRequest`), or sends a log file (its gzip in base64, with a
 * `LogFileContext`) or the state of the device. Resolves once the request is with the BFF client.
 */
export async function ConfigurationSender(
  messageType: string,
  data?: SettingsRequest | string,
  extraData?: LogFileContext,
): Promise<void> {
  const message = await buildMessage(messageType, data, extraData);
  // Deliberately not awaited: callers that need the outcome must look at its effects, such as the
  // changed store.
  BFFClient.sendMessage(message).catch((error: unknown) => {
    logger.error(
      LogFeatures.COMMUNICATION,
      'ConfigurationSender | error when trying to send message',
      String(error),
    );
  });
}

async function buildMessage(
  messageType: string,
  data: SettingsRequest | string | undefined,
  extraData: LogFileContext | undefined,
): Promise<BffMessage> {
  // Read before anything is awaited, so a diagnostics report names the vehicle that was linked at
  // the time of the call, even if the link changes while the device is being read.
  const vehicleId = store.getState().auth.vehicle?.id;
  const { get, post } = httpActions;
  switch (messageType) {
    case configurationMessageTypes.getConfigSettings: {
      const { vehicleId: wantedId, deviceType } = data as SettingsRequest;
      const route =
        `${driverBFFRoutes.getConfig}?vehicleId=${encodeURIComponent(wantedId)}` +
        `&deviceType=${encodeURIComponent(deviceType)}`;
      const message = new BffMessage(route, undefined, messageType, extraData, get, messagePriorities.high);
      // The message is tied to the vehicle asked about, which need not be the linked one. This
      // case therefore works without a linked vehicle.
      message.vehicleId = String(wantedId);
      return message;
    }
    case configurationMessageTypes.sendLogFile: {
      const { featureName } = extraData as LogFileContext;
      const body = getLogFileBody(linked(vehicleId), data as string, featureName);
      return upload(driverBFFRoutes.logFile, body);
    }
    case configurationMessageTypes.sendDiagnostics:
      // linked runs before the device is queried, so without a vehicle the call fails at once.
      return upload(driverBFFRoutes.sendDiagnostics, await getDiagnosticSensorBody(linked(vehicleId)));
    default:
      throw new Error(`messageServiceSender | unknown message type provided: ${JSON.stringify(messageType)}`);
  }

  // Declared after the switch, where each case returns or throws; hoisting makes it available
  // above. It takes messageType and extraData from the enclosing call.
  function upload(route: string, body: unknown): BffMessage {
    const text = JSON.stringify(body);
    return new BffMessage(route, text, messageType, extraData, post, messagePriorities.high);
  }
}

function linked(vehicleId: string | number | undefined): string | number {
  // Only undefined is refused, so an id of 0 would pass.
  if (vehicleId === undefined) throw new Error('ConfigurationSender | no vehicle is linked');
  return vehicleId;
}

interface LogFileBody {
  vehicleId: string;
  type: 'plyxsolo';
  /**
   * The moment when the body is built, not the time of the log lines.
   */
  dateTime: string;
  /** Gzip in base64. */
  file: string;
  /**
   * A code rather than the feature name: both SERVICETIMES and CONFIG are sent as F_PLYX.
   */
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

/** The hourly report about the device in a vehicle. */
export async function getDiagnosticSensorBody(vehicleId: string | number) {
  // The readings are taken one after another, and if one of them rejects, the whole report fails.
  const connectionType = await fetchConnectionType();
  const batteryLevel = await deviceInfo.batteryLevel();
  const carrier = await deviceInfo.carrier();
  // A level of 0.5 is reported as 50. An undefined percentage disappears when upload turns the
  // body into JSON, so the key is then absent.
  return {
    vehicleId: String(vehicleId),
    sensorData: {
      plyxDeviceOs: platformName(deviceInfo.systemName),
      plyxDeviceOsVersion: deviceInfo.systemVersion,
      plyxDeviceManufacturer: deviceInfo.maker,
      plyxDeviceAppVersion: deviceInfo.appVersion,
      plyxDeviceName: deviceInfo.model,
      wifiStatus: connectionType === 'wifi',
      // Negative on a device that does not report its level.
      batteryPercentage: batteryLevel < 0 ? undefined : Math.round(batteryLevel * 100),
      communicationProvider: carrier,
      gpsState: 0,
      camScannerAppStatus: 1,
    },
  };
}

/** "android" or "ios", tablets included. */
function platformName(systemName: string): string {
  const name = systemName.toLowerCase();
  // The name 'iPadOS' is lowered to 'ipados' and becomes 'ios'; other names are only lowered.
  return name === 'ipados' ? 'ios' : name;
}
