import { useEffect, useRef } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { pubnubStates } from '@/core/realtime/state/pubnubActions';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { deviceInfo } from '@/platform/device/deviceInfo';
import { vehicleLinkStates } from '@/signin/state/authStates';
import { vehicleLinkMessageTypes } from '@/vehiclelink/vehicleLinkMessageTypes';
import { vehicleLinkStateSender } from '@/vehiclelink/vehicleLinkStateSender';
import { getMessageTime } from './data/messagePackets';
import { messageServiceSender, messagingMessageTypes, requestMessages } from './data/messageServiceSender';
import { newestIdOf } from './state/Message';
import { messagingLoadStates } from './state/messageConstants';
import { linkedVehicleId, messagingDbActionThunks } from './state/messagingDbActionThunks';
import { undoOffer } from './state/undoOffer';

/** Seconds after a sync until the messages are asked for again. */
const syncInterval = 900;

/** Keeps the vehicle's messages and address book up to date, whichever page is on view. Shows nothing. */
export function MessagesLoader(): null {
  const dispatch = useDispatch<AppDispatch>();
  const store = useStore<RootState>();
  const isLinked = useSelector(({ auth }: RootState) => auth.vehicleLinkState === vehicleLinkStates.linked);
  const isClosed = useSelector(
    ({ messagingReducer }: RootState) => messagingReducer.loadState === messagingLoadStates.init,
  );
  const isAvailable = useSelector(({ config }: RootState) => config.atWork.textMessaging === 'Available');
  // The answers come over the real-time channel.
  const isListening = useSelector(
    ({ pubnub }: RootState) =>
      pubnub.pubnubConnectedState && pubnub.pubnubState === pubnubStates.feature_subscribed,
  );
  /**
   * Whether the app has asked for the messages since its start. Until then a recent sync does not count: it lacks the
   * messages that were written while the app was closed.
   */
  const hasAsked = useRef(false);

  useEffect(() => {
    if (isClosed) return void dispatch(messagingDbActionThunks.initMessagingDb());
    if (!isAvailable) hasAsked.current = false;
    const { auth, messagingReducer } = store.getState();
    const isDue = !hasAsked.current || getMessageTime() - messagingReducer.lastSyncTime >= syncInterval;
    if (!isDue || !isAvailable || !isLinked || !isListening || !auth.vehicle) return;
    // Reports a deletion that could still be undone when the app was ended. The office would otherwise send the message
    // again.
    if (!hasAsked.current) dispatch(undoOffer.settle());
    hasAsked.current = true;
    void renewAll(auth.vehicle.id, newestIdOf(messagingReducer.messages));
  }, [dispatch, store, isLinked, isClosed, isListening, isAvailable]);

  useEffect(() => {
    if (!isLinked) return;
    void dispatch(messagingDbActionThunks.reloadMessages());
    sendDiagnostics(String(linkedVehicleId(store.getState())));
  }, [dispatch, store, isLinked]);

  return null;
}

async function renewAll(vehicleId: number | string, newestMessageId: number): Promise<void> {
  let step = 'SYNC MESSAGE';
  try {
    await requestMessages(vehicleId, newestMessageId);
    step = 'UPDATE ADDRESS BOOK';
    await messageServiceSender(messagingMessageTypes.addressBook, JSON.stringify({ vehicleId }));
  } catch (error) {
    logger.error(LogFeatures.COMMUNICATION, `MESSAGESLOADER | ${step} API: `, error);
  }
}

/** Tells the office which device is in the vehicle. The text must keep exactly this form. */
function sendDiagnostics(vehicleId: string): void {
  const dateTime = new Date().toISOString();
  const { systemName, platformVersion, maker, model, name, appVersion } = deviceInfo;
  const line =
    `${dateTime}:<Diagnostics><Os>${systemName}</Os><OsVersion>${platformVersion}</OsVersion>` +
    `<Manufacturer>${maker}</Manufacturer><DeviceName>${model}\n       </DeviceName>` +
    `<BluetoothName>${name}</BluetoothName><PlyxAppVersion>${appVersion}</PlyxAppVersion>`;
  const record = { dateTime, feature: 'F_PLYX', line, type: 'plyxsolo', vehicleId, customerIdDovra: 1 };
  // The sender logs failures itself.
  vehicleLinkStateSender(vehicleLinkMessageTypes.logLine, record).catch(() => undefined);
}
