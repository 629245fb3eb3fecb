import { BFFClient } from '../../bff/BFFClient';
import { BffMessage } from '../../bff/BffMessage';
import { driverBFFRoutes } from '../../bff/driverBFFRoutes';
import { httpActions } from '../../bff/httpConstants';
import { messagePriorities } from '../../bff/messagePriorities';
import { LogFeatures } from '../../logging/LogFeatures';
import { logger } from '../../logging/logger';
import { boundStore } from '../../store/boundStore';
import { configurationMessageTypes } from './configurationMessageTypes';
import { getDiagnosticSensorBody } from './getDiagnosticSensorBody';
import { getLogFileBody } from './getLogFileBody';

export interface SettingsRequest {
  vehicleId: string | number;
  deviceType: string;
}

/** Comes back with the answer to an upload, so that the file can go. */
export interface LogFileContext {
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
  const vehicleId = boundStore()?.getState().auth.vehicle?.id;
  const { get, post } = httpActions;
  switch (messageType) {
    case configurationMessageTypes.getConfigSettings: {
      const request = data as SettingsRequest;
      const route =
        `${driverBFFRoutes.getConfig}?vehicleId=${encodeURIComponent(request.vehicleId)}` +
        `&deviceType=${encodeURIComponent(request.deviceType)}`;
      return new BffMessage(route, undefined, messageType, extraData, get, messagePriorities.high);
    }
    case configurationMessageTypes.sendLogFile: {
      const { featureName } = extraData as LogFileContext;
      const body = getLogFileBody(linked(vehicleId), data as string, featureName);
      return upload(driverBFFRoutes.logFile, body);
    }
    case configurationMessageTypes.sendDiagnostics:
      return upload(driverBFFRoutes.sendDiagnostics, await getDiagnosticSensorBody(linked(vehicleId)));
    default:
      throw new Error(`messageServiceSender | unknown message type provided: ${JSON.stringify(messageType)}`);
  }

  function upload(route: string, body: unknown): BffMessage {
    const text = JSON.stringify(body);
    return new BffMessage(route, text, messageType, extraData, post, messagePriorities.high);
  }
}

function linked(vehicleId: string | number | undefined): string | number {
  if (vehicleId === undefined) throw new Error('ConfigurationSender | no vehicle is linked');
  return vehicleId;
}
