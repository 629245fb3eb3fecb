import { messagingV2Actions } from '@/chat/state/messagingV2Actions';
import { BaseReceiver } from '@/core/bff/BaseReceiver';
import type { HttpResponse } from '@/core/bff/HttpResponse';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { toLogText } from '@/core/logging/maskSecrets';
import { store } from '@/core/store/store';
import type { DriverPreferences } from './DriverPreferences';
import { preferenceErrorHandler } from './preferenceErrorHandler';
import { readPreferences } from './readPreferences';
import type { RouteAnswer } from './SettingMessageTypes';
import { type SettingMessageType, SettingMessageTypes as types } from './SettingMessageTypes';
import type { SettingContext } from './settingSender';
import { takePreferences } from './takePreferences';

/** Puts the driver's preferences and the best route from the backend's answers into the state. */
export class SettingReceiver extends BaseReceiver {
  getMessageTypes(): readonly SettingMessageType[] {
    return Object.values(types);
  }

  override parseLate(): void {}

  override parseSuccess(messageType: string, { json }: HttpResponse, extraInfo?: unknown): void {
    const details = () => [',Response body', toLogText(json), ',Extra info: ', toLogText(extraInfo)];
    try {
      switch (messageType) {
        case types.getSettingConfiguration:
          takeAnswer(readPreferences(json), (extraInfo ?? {}) as SettingContext);
          break;
        case types.updateLanguage:
          break;
        case types.getBestRoute: {
          const points = (json as RouteAnswer).path.map(([longitude, latitude]) => ({ latitude, longitude }));
          store.dispatch(messagingV2Actions.setTolmarCoordinates(points));
          break;
        }
        default: {
          const warning = 'SettingReceiver | unknown message type - type: ';
          logger.warn(LogFeatures.COMMUNICATION, warning, messageType, ...details());
        }
      }
    } catch (error) {
      const warning = 'SettingReceiver | parseSuccess() failed with error: ';
      const type = [',MessageType: ', messageType];
      logger.warn(LogFeatures.COMMUNICATION, warning, String(error), ...type, ...details());
    }
  }

  override parseError(messageType: string, response: HttpResponse, extraInfo?: unknown): void {
    super.parseError(messageType, response, extraInfo);
    try {
      if (messageType === types.getBestRoute) store.dispatch(messagingV2Actions.setTolmarError(true));
      const isAwaited = store.getState().auth.showAuthenticationLoader;
      if (messageType === types.getSettingConfiguration && isAwaited) {
        preferenceErrorHandler(response.statusCode < 500);
      }
    } catch (error) {
      logger.error(LogFeatures.COMMUNICATION, 'SettingReceiver | parse error: ', String(error));
    }
  }
}

/** Treats an answer that cannot be read like a missing one. */
function takeAnswer(preferences: DriverPreferences | undefined, { unsent }: SettingContext): void {
  if (preferences) takePreferences(preferences, unsent);
  else if (store.getState().auth.showAuthenticationLoader) preferenceErrorHandler(false);
}
