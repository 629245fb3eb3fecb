import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppThunk } from '@/core/store/storeTypes';
import { getPubnubClientId } from '@/core/utils/clientIds';
import { automaticAuthenticationActions } from '@/signin/state/automaticAuthenticationActions';
import { pubnubMessageTypes, pubnubSender } from '../channel/pubnubSender';
import type { ChannelInfo } from './pubnubActions';

const logError = (...parts: unknown[]) => logger.error(LogFeatures.COMMUNICATION, ...parts);

export const pubnubActionThunks = {
  /** Asks for the two channels of the linked vehicle; the answers carry on from there. */
  authenticateVehicle: (): AppThunk<Promise<void>> => async (_dispatch, getState) => {
    const { vehicle } = getState().auth;
    for (const isPersistent of [false, true]) {
      try {
        const clientId = await getPubnubClientId(isPersistent);
        const vehicleId = vehicle?.id?.toString();
        await pubnubSender(pubnubMessageTypes.authenticateVehicle, { clientId, isPersistent, vehicleId });
      } catch (error) {
        logError(
          'pubnubActions | sendAuthenticator | pubnubSender error ',
          error,
          ', vehicle: ',
          vehicle,
          ', isPersistent: ',
          isPersistent,
        );
      }
    }
  },

  subscribeFeature:
    (channelInfo: ChannelInfo): AppThunk<Promise<void>> =>
    async () => {
      try {
        await pubnubSender(pubnubMessageTypes.subscribeFeature, channelInfo);
      } catch (error) {
        logError('pubnubActions | subscriber | pubnubSender error', error, ', channelInfo: ', channelInfo);
      }
    },

  keepChannelAlive: (): AppThunk => (_dispatch, getState) => {
    const { channelInfo, persistentChannelInfo } = getState().pubnub;
    void pubnubSender(pubnubMessageTypes.keepChannelAlive, channelInfo);
    void pubnubSender(pubnubMessageTypes.keepChannelAlive, persistentChannelInfo);
  },

  /** Asks for a vehicle that another driver uses. */
  sendInUseAccessRequest:
    (request: string): AppThunk<Promise<void>> =>
    async (dispatch) => {
      dispatch(automaticAuthenticationActions.updateIsVehicleUsed(true));
      await pubnubSender(pubnubMessageTypes.requestInUseVehicle, request);
    },
};
