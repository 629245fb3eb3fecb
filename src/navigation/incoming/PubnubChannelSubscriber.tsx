import { useEffect } from 'react';
import { useSelector } from 'react-redux';
import { BFFClient } from '@/core/bff/BFFClient';
import { bffTimes } from '@/core/bff/bffTimes';
import { trackingConstants } from '@/core/constants/trackingConstants';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { ChannelController } from '@/core/realtime/channel/ChannelController';
import { pubnubMessageTypes } from '@/core/realtime/channel/pubnubSender';
import { usePubNubHook } from '@/core/realtime/channel/usePubNubHook';
import { pubnubStates } from '@/core/realtime/state/pubnubActions';
import { pubnubActionThunks } from '@/core/realtime/state/pubnubActionThunks';
import { store } from '@/core/store/store';
import type { RootState } from '@/core/store/storeTypes';
import { planningActionThunks } from '@/planning/state/planningActionThunks';
import { authenticationStates, vehicleLinkStates } from '@/signin/state/authStates';

/** Listens to the channels of the linked vehicle, and to no others. Shows nothing. */
export function PubnubChannelSubscriber(): null {
  const controller = usePubNubHook();
  const linkState = useSelector(({ auth }: RootState) => auth.vehicleLinkState);
  const pubnubState = useSelector(({ pubnub }: RootState) => pubnub.pubnubState);
  const token = useSelector(({ pubnub }: RootState) => pubnub.token);
  const hasRight = useSelector(areChannelsOfLinkedVehicle);

  useEffect(() => {
    if (linkState === vehicleLinkStates.linked) void requestAccess();
  }, [linkState]);

  const lacksChannel = useSelector(isWithoutChannel);
  useEffect(() => (lacksChannel ? askAgain() : undefined), [lacksChannel]);

  useEffect(() => {
    if (!hasRight || pubnubState === pubnubStates.not_subscribed) unsubscribeChannel(controller, token);
    else if (pubnubState === pubnubStates.feature_subscribed) subscribeChannel(controller, token);
  }, [controller, hasRight, pubnubState, token]);

  useEffect(() => {
    if (pubnubState !== pubnubStates.feature_subscribed) return;
    const timer = setInterval(
      () => store.dispatch(pubnubActionThunks.keepChannelAlive()),
      trackingConstants.pushAccessTimeout,
    );
    return () => clearInterval(timer);
  }, [pubnubState]);

  return null;
}

/**
 * Whether the channels in the state are those of the linked vehicle. Those of the last one stay there after a sign-out,
 * and until new ones are granted.
 */
function areChannelsOfLinkedVehicle({ auth, pubnub }: RootState): boolean {
  if (auth.vehicleLinkState === vehicleLinkStates.not_linked || !auth.vehicle) return false;
  const vehicleId = String(auth.vehicle.id);
  // Channels that an earlier version of the app has stored name no vehicle.
  const { channelInfo, channelVehicleId = vehicleId } = pubnub;
  const { persistentChannelInfo, persistentChannelVehicleId = vehicleId } = pubnub;
  const isOfVehicle = channelVehicleId === vehicleId && persistentChannelVehicleId === vehicleId;
  return isOfVehicle && !!channelInfo && !!persistentChannelInfo;
}

/**
 * Whether a driver at work has no open channel. After a forced sign-out none is needed: another driver has the vehicle.
 */
function isWithoutChannel(state: RootState): boolean {
  const { loggedInState, vehicleLinkState } = state.auth;
  const isAtWork =
    vehicleLinkState === vehicleLinkStates.linked && loggedInState !== authenticationStates.force_logout;
  const isOpen =
    areChannelsOfLinkedVehicle(state) && state.pubnub.pubnubState === pubnubStates.feature_subscribed;
  return isAtWork && !isOpen;
}

async function requestAccess(): Promise<void> {
  await store.dispatch(pubnubActionThunks.authenticateVehicle());
  await store.dispatch(planningActionThunks.syncPlanningData());
}

/**
 * Requests the channel at growing intervals: without it the driver gets neither trips nor messages, and does not
 * notice. Sends no request while an earlier one waits in the queue. Returns the function that ends this.
 */
function askAgain(pause = bffTimes.nextTryAfter): () => void {
  let end: () => void;
  const timer = setTimeout(async () => {
    end = askAgain(Math.min(2 * pause, bffTimes.nextTryOfFailed));
    const { authenticateVehicle, subscribeFeature } = pubnubMessageTypes;
    for (const type of [authenticateVehicle, subscribeFeature]) if (await BFFClient.isWaiting(type)) return;
    await store.dispatch(pubnubActionThunks.authenticateVehicle());
  }, pause);
  end = () => clearTimeout(timer);
  return () => end();
}

function subscribeChannel(controller: ChannelController, token?: string): void {
  const { channelInfo: own, persistentChannelInfo: shared } = store.getState().pubnub;
  logger.debug(LogFeatures.COMMUNICATION, 'subscribeChannel | channelInfos: ', own, shared);
  if (!own?.channel || !shared?.channel) return;
  controller.pnSubscribe(own.channel, shared.channel, own.subKey ?? '');
  if (token) controller.pnAddPushChannel(own.channel, shared.channel, token);
}

function unsubscribeChannel(controller: ChannelController, token?: string): void {
  const { channelInfo: own, persistentChannelInfo: shared } = store.getState().pubnub;
  if (!own?.channel || !shared?.channel) return;
  controller.pnUnsubscribe(own.channel, shared.channel);
  if (token) controller.pnRemovePushChannel(own.channel, shared.channel, token);
  logger.debug(LogFeatures.COMMUNICATION, 'unsubscribeChannel | channelInfos: ', own, shared);
}
