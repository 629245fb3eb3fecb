import { BFFClient } from '@/core/bff/BFFClient';
import { BffMessage, messagePriorities } from '@/core/bff/BffMessage';
import { driverBFFRoutes } from '@/core/bff/driverBFFRoutes';
import { httpActions } from '@/core/bff/HttpResponse';
import { trackingConstants } from '@/core/constants/trackingConstants';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import type { ChannelInfo } from '../state/pubnubActions';

/** `navigation/queuedMessageTypes.ts` says which of them wait in the queue until the backend has answered. */
export const pubnubMessageTypes = {
  authenticateVehicle: 'AUTHENTICATE_VEHICLE',
  subscribeFeature: 'SUBSCRIBE_FEATURE',
  keepChannelAlive: 'KEEP_CHANNEL_ALIVE',
  requestInUseVehicle: 'REQUEST_INUSE_VEHICLE',
} as const;

export interface ClientInfo {
  clientId?: string;
  isPersistent: boolean;
  vehicleId?: string;
}

interface Requests {
  [pubnubMessageTypes.authenticateVehicle]: ClientInfo;
  [pubnubMessageTypes.subscribeFeature]: ChannelInfo;
  [pubnubMessageTypes.keepChannelAlive]: ChannelInfo | undefined;
  [pubnubMessageTypes.requestInUseVehicle]: string;
}

type Request = { [Type in keyof Requests]: [type: Type, request: Requests[Type]] }[keyof Requests];

/** Hands a request for push access to the client. A failure is only logged. */
export async function pubnubSender(...request: Request): Promise<void> {
  const parts = partsOf(...request);
  if (!parts) return;
  const { route, body, context } = parts;
  try {
    const message = new BffMessage(
      route,
      body,
      request[0],
      context,
      httpActions.post,
      messagePriorities.high,
    );
    message.vehicleId = store.getState().auth.vehicle?.id?.toString();
    await BFFClient.sendMessage(message);
  } catch (error) {
    logger.error(LogFeatures.COMMUNICATION, 'pubNubSender | error', error);
  }
}

function partsOf(...[type, request]: Request): { route: string; body: string; context: unknown } | undefined {
  switch (type) {
    case pubnubMessageTypes.authenticateVehicle:
      if (!request.clientId || !request.vehicleId) {
        return refuse('pubnubSender | Not a valid clientInfo to proceed further | ', request);
      }
      return {
        route: driverBFFRoutes.authenticateVehicle,
        body: getAuthenticateVehicleBody(request),
        context: request,
      };
    case pubnubMessageTypes.subscribeFeature: {
      if (!request.channel) return refuse('pubnubSender | Not a valid channel', request);
      // Without the token, since the queue is plain text on the disk: `withSecurityToken` adds it when the request goes
      // out.
      const { securityToken: _, ...context } = request;
      return { route: driverBFFRoutes.subscribeFeature, body: getSubscribeFeatureBody(context), context };
    }
    case pubnubMessageTypes.keepChannelAlive:
      return {
        route: driverBFFRoutes.keepChannelAlive,
        body: getKeepChannelAliveBody(request),
        context: request,
      };
    case pubnubMessageTypes.requestInUseVehicle:
      return { route: driverBFFRoutes.sendInUseVehicleRequest, body: request, context: request };
    default:
      throw new Error(`pubnubSender | unknown message type: ${type}`);
  }
}

function refuse(reason: string, request: object): undefined {
  logger.warn(LogFeatures.COMMUNICATION, reason, request);
}

/** The body of a feature subscription, with the newest token that the backend has given for its channel. */
export function withSecurityToken({ extraData }: BffMessage): string {
  const { channel } = extraData as ChannelInfo;
  const { channelInfo, persistentChannelInfo } = store.getState().pubnub;
  const granted = [channelInfo, persistentChannelInfo].find((info) => info?.channel === channel);
  return getSubscribeFeatureBody({ channel, securityToken: granted?.securityToken });
}

const bodyOf = (update?: object) => JSON.stringify({ query: { NA: 'NA' }, update });

const getAuthenticateVehicleBody = ({ clientId, isPersistent, vehicleId }: ClientInfo) =>
  bodyOf({ clientIdentifier: clientId, isPersistent, vehicleId, customerIdDovra: 1 });

function getSubscribeFeatureBody({ channel, securityToken }: ChannelInfo): string {
  const features = trackingConstants.features.map(({ format, name }) => ({ format, name }));
  return bodyOf({ features, channel, securityToken });
}

const getKeepChannelAliveBody = (channelInfo?: ChannelInfo) => bodyOf(channelInfo);
