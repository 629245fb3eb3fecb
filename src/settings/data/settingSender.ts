import { BFFClient } from '@/core/bff/BFFClient';
import { BffMessage, messagePriorities } from '@/core/bff/BffMessage';
import { driverBFFRoutes } from '@/core/bff/driverBFFRoutes';
import { httpActions } from '@/core/bff/HttpResponse';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { failureText } from '@/core/utils/failures';
import { currentSession } from '@/signin/currentSession';
import type { DriverPreferences } from './DriverPreferences';
import { preferenceErrorHandler } from './preferenceErrorHandler';
import type { RouteRequest } from './SettingMessageTypes';
import { type SettingMessageType, SettingMessageTypes as types } from './SettingMessageTypes';

interface SettingBodies {
  GET_SETTING_CONFIGURATION: undefined;
  UPDATE_LANGUAGE: DriverPreferences;
  GET_ROUTE: RouteRequest;
}

const requests: { readonly [Type in SettingMessageType]: { route: string; isPost: boolean } } = {
  GET_SETTING_CONFIGURATION: { route: driverBFFRoutes.getSettingConfiguration, isPost: false },
  UPDATE_LANGUAGE: { route: driverBFFRoutes.updatePreferences, isPost: true },
  GET_ROUTE: { route: driverBFFRoutes.getBestRoute, isPost: true },
};

/** Comes back with the answer to a request. */
export interface SettingContext {
  /** The driver's choices that the backend did not know yet at the time of the request. */
  unsent?: DriverPreferences['driverPreferences'];
}

/** Resolves when the request is on its way. `SettingReceiver` takes the answer. */
export async function settingSender<Type extends SettingMessageType>(
  messageType: Type,
  body?: SettingBodies[Type],
  extraData: SettingContext = {},
): Promise<void> {
  if (!Object.hasOwn(requests, messageType)) {
    throw new Error(`settingSender | unknown message type provided: ${JSON.stringify(messageType)}`);
  }
  const { route, isPost } = requests[messageType];
  const message = new BffMessage(
    route,
    isPost ? JSON.stringify(body) : undefined,
    messageType,
    extraData,
    isPost ? httpActions.post : httpActions.get,
    messagePriorities.normal,
  );
  const session = currentSession();
  BFFClient.sendMessage(message).catch((failure: unknown) => {
    logger.error(
      LogFeatures.COMMUNICATION,
      'settingSender | error when trying to send message',
      failureText(failure),
    );
    if (messageType === types.getSettingConfiguration && session === currentSession()) {
      preferenceErrorHandler(false);
    }
  });
}
