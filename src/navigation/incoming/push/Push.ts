import { type RealTimeEventData, RealTimeNotificationType } from '@/core/realtime/data/RealTimeEventData';
import type { NotificationEvent } from '@/platform/notifications/NotificationEvent';

/** The data of a push from any sender. Pushes come from outside, so any field may be missing. */
export interface PushData extends RealTimeEventData {
  /** "messaging", "recall", or the name of a trip event. */
  type?: string;

  // The office of the older platform
  /** Marks a push that is to become a notification. */
  Notification?: string;
  /** JSON text with `title` and `body`. */
  alert?: string;
  category?: string;
  /** On iOS in place of the two fields above: there the system shows the push by itself. */
  aps?: { alert?: { body?: string }; category?: string };

  // The chat service, which also carries events of the fleet platform
  push_from?: string;
  /** The name of the event; absent for a chat message. */
  push_name?: string;
  /** The event, encrypted. */
  push_detail?: string;
  push_title?: string;
  push_content?: string;
  chat_type?: string;
  message_id?: string;
  /** The kind of the message: "text", "image", "file". */
  message_content?: string;
  /** Chat addresses: the partner's, the driver's own, and the sender's under three names. */
  user_jid?: string;
  to_jid?: string;
  sent_from?: string;
  send_from?: string;
  from_user?: string;
}

export interface Push extends Omit<NotificationEvent, 'data'> {
  data: PushData;
}

const tripEvents: readonly unknown[] = [
  RealTimeNotificationType.TRIP_UPDATED,
  RealTimeNotificationType.TRIP_CREATED,
  RealTimeNotificationType.TRIP_DELETED,
];

export const isFleetEvent = ({ data }: Pick<Push, 'data'>): boolean =>
  data.source === RealTimeNotificationType.MOBILE_PUSH;

export const isTripPush = ({ data }: Push): boolean =>
  tripEvents.includes(data.push_name) || tripEvents.includes(data.type);
