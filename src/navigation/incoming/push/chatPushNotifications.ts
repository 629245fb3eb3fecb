/*
 * Decides what a push of the chat service does on the device, from its event name, whether it was
 * tapped, and the platform. Untapped pushes become local notifications built from
 * `getMessageBody`; taps lead to the schedule or to a conversation. The order of the checks
 * matters: trip pushes are sorted out first, because the conversation branch would take a tap on
 * one for a tap on a chat message.
 */
import { getUserIdFromJid } from '@/chat/formats/chatAddresses';
import { CONVERSATION_TO_OPEN } from '@/chat/state/chatCodes';
import { messagingV2Actions } from '@/chat/state/messagingV2Actions';
import { appConstants } from '@/core/constants/appConstants';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { PushNotificationManager } from '@/core/notifications/PushNotificationManager';
import { launchView } from '@/core/pages/launchView';
import { PageIds } from '@/core/pages/PageIds';
import { store } from '@/core/store/store';
import { tryStep } from '@/core/utils/failures';
import { platformKind } from '@/platform/device/platformKind';
import { cancelAllLocalNotifications } from '@/platform/notifications/localNotifications';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { handleTripEvent } from '../realtimeEventsHandler';
import { getMessageBody } from './getMessageBody';
import { isTripPush, type Push } from './Push';

const { eventType } = appConstants;

/** Shows a push of the chat service or, when it was tapped, opens its conversation or the schedule. */
export async function mfNotifications(notification: Push): Promise<void> {
  logger.info(LogFeatures.PUSH_NOTIFICATION, 'Push payload details ', notification);
  const { data, userInteraction: isTapped } = notification;
  if (data.push_name === eventType.linkingEvents) return;
  if (isTripPush(notification)) return isTapped ? openSchedule(notification) : showTrip(notification);

  const isLinkEvent = data.push_name === eventType.linkEventsV2;
  const isIos = platformKind() === 'ios';
  // On iOS `from_user` is preferred and `user_jid` steps in when it is missing or empty; elsewhere
  // only `user_jid` counts.
  if (isTapped && !isLinkEvent) return openConversation((isIos && data.from_user) || data.user_jid);
  // Only tapped link events get this far. On iOS they go on to be shown as a local notification;
  // on other platforms the tap ends here.
  if (isTapped && !isIos) return;
  store.dispatch(messagingV2Actions.setConversationId());
  const payload = await getMessageBody(notification);
  if (payload) await PushNotificationManager.showLocalNotification(payload);
  else if (isIos) await cancelAllLocalNotifications();
}

async function showTrip(notification: Push): Promise<void> {
  const payload = await getMessageBody(notification);
  if (payload) await PushNotificationManager.showLocalNotification(payload);
}

async function openSchedule(notification: Push): Promise<void> {
  // A push that the system has shown by itself is still encrypted.
  const event = notification.payloadDetails ?? (await getMessageBody(notification))?.payloadDetails;
  // The schedule opens even when no event could be read. The event's own `notification` is
  // replaced by an empty object before it is handed on.
  if (event) handleTripEvent({ ...event, notification: {} });
  launchView(store.dispatch, PageIds.Schedule);
}

async function openConversation(partner: string | undefined): Promise<void> {
  await cancelAllLocalNotifications();
  if (!partner) throw new Error('The notification names nobody');
  const userId = getUserIdFromJid(partner);
  // Not awaited, so the page does not wait for the storage; the store gets the same id on the next
  // line, before the page is launched.
  void tryStep('conversation to open', () => keyValueStore.setItem(CONVERSATION_TO_OPEN, userId));
  store.dispatch(messagingV2Actions.setConversationId(userId));
  launchView(store.dispatch, PageIds.Conversations, false, userId);
}
