import { BaseReceiver } from '@/core/bff/BaseReceiver';
import type { HttpResponse } from '@/core/bff/HttpResponse';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import {
  AutomaticSignoutConstants,
  automaticAuthenticationActions,
} from '@/signin/state/automaticAuthenticationActions';
import { type ChannelInfo, pubnubActions, pubnubStates } from '../state/pubnubActions';
import { pubnubActionThunks } from '../state/pubnubActionThunks';
import { type ClientInfo, pubnubMessageTypes } from './pubnubSender';

/** Handles the answers to requests for a vehicle's channels: first the channel, then its features. */
export class PushAccessReceiver extends BaseReceiver {
  getMessageTypes(): readonly string[] {
    return Object.values(pubnubMessageTypes);
  }

  /** Ignores the channels of a vehicle that the driver has left. */
  override parseLate(): void {}

  override parseSuccess(messageType: string, { json }: HttpResponse, context?: unknown): void {
    try {
      switch (messageType) {
        case pubnubMessageTypes.authenticateVehicle: {
          if (!json || typeof json !== 'object') throw new Error('The answer names no channel');
          const { isPersistent, vehicleId } = context as ClientInfo;
          const info: ChannelInfo = { ...json, isPersistent };
          store.dispatch(pubnubActions.setChannelInfo(info, vehicleId));
          void store.dispatch(pubnubActionThunks.subscribeFeature(info));
          break;
        }
        case pubnubMessageTypes.subscribeFeature:
          if ((context as ChannelInfo).isPersistent && (json as { isSuccess?: boolean }).isSuccess) {
            store.dispatch(pubnubActions.updateSubscribeStatus(pubnubStates.feature_subscribed));
          }
          break;
        case pubnubMessageTypes.requestInUseVehicle:
          store.dispatch(
            automaticAuthenticationActions.updateVehicleAccessStatus(
              AutomaticSignoutConstants.AccessRequested,
            ),
          );
          break;
        default:
          logger.warn(this.logFeature, 'PushAccessReceiver | Unknown messageType:', messageType);
      }
    } catch (error) {
      logger.error(this.logFeature, 'PushAccessReceiver | exception while parse response, ', error);
    }
  }
}
