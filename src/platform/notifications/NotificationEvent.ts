/** A push that has arrived, or a notification that is shown or was answered. */
export interface NotificationEvent {
  /** The id of a push is a whole number, as text. */
  id: string;
  title: string;
  message: string;
  /** The fields of a push; of one of the app's own notifications, those of its `userInfo`. */
  data: Record<string, unknown>;
  /** Only the app's own notifications have it. */
  userInfo?: Record<string, unknown>;
  /** Labels of its buttons. */
  actions?: readonly string[];
  channelId?: string;
  tag?: string;
  payloadDetails?: object | false;
  /** The app was open when it happened. */
  foreground: boolean;
  /** The driver tapped it or pressed a button. */
  userInteraction: boolean;
  /** The button that was pressed. */
  action?: string;
  /** Tells a system that has woken the app what came of it. */
  finish?: (result: typeof noNewData) => void;
}

export const noNewData = 'UIBackgroundFetchResultNoData';

type TextForms = Pick<NotificationEvent, 'id' | 'userInfo' | 'actions'>;

/** Some systems hand a notification back with its lists and records as JSON text, and a number as its id. */
export type ReceivedNotification<Event extends TextForms = NotificationEvent> =
  | Event
  | (Omit<Event, keyof TextForms> & {
      id: number | string;
      userInfo?: Record<string, unknown> | string;
      actions?: readonly string[] | string;
    });

export function parseNotification<Event extends TextForms>(notification: ReceivedNotification<Event>): Event {
  const parsed = (part: unknown) => (typeof part === 'string' ? JSON.parse(part) : part);
  const { id, userInfo, actions } = notification;
  return { ...notification, id: String(id), userInfo: parsed(userInfo), actions: parsed(actions) } as Event;
}

/** The system lets the app rest again when the promise is settled. */
export type NotificationListener = (event: NotificationEvent) => Promise<void>;

/** What one of the app's own notifications takes along, so that another run of the app can act on it. */
export type CarriedFields = Pick<
  NotificationEvent,
  'userInfo' | 'actions' | 'channelId' | 'tag' | 'payloadDetails'
>;

export const carriedFieldsOf = ({
  userInfo = {},
  actions,
  channelId,
  tag,
  payloadDetails,
}: CarriedFields): CarriedFields => ({ userInfo, actions, channelId, tag, payloadDetails });

export function ownEvent(
  id: string,
  title: string,
  message: string,
  fields: CarriedFields,
): NotificationEvent {
  const carried = carriedFieldsOf(fields);
  return {
    id,
    title,
    message,
    data: { ...carried.userInfo },
    ...carried,
    foreground: false,
    userInteraction: false,
  };
}

/** `messageId` is the push service's own name for the push. */
export function pushEvent(data: Record<string, unknown>, messageId: string): NotificationEvent {
  const channelId = data.channelId ?? data.android_channel_id;
  return {
    id: /^-?\d+$/.test(String(data.id)) ? String(data.id) : String(numberFor(messageId)),
    title: '',
    message: '',
    data,
    channelId: typeof channelId === 'string' ? channelId : undefined,
    foreground: false,
    userInteraction: false,
  };
}

const numberFor = (text: string) =>
  [...text].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) | 0, 0);
