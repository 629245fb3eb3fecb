import type { AppProcess } from './AppProcess';

interface Content {
  title?: string;
  body?: string;
  categoryIdentifier?: string;
  data?: object;
}

interface Button {
  identifier: string;
  buttonTitle: string;
  options?: { opensAppToForeground?: boolean };
}

export interface ShownNotification {
  date: number;
  request: { identifier: string; content: Content; trigger: object | null };
}

export interface NotificationAnswer {
  actionIdentifier: string;
  notification: ShownNotification;
}

const tap = 'expo.modules.notifications.actions.DEFAULT';

/** The system's list of notifications. It outlasts the app, and so do the buttons that the app has defined. */
export class NotificationCentre {
  /** The answer that has started the process. It stays until the app clears it. */
  lastAnswer?: NotificationAnswer;
  private readonly list = new Map<string, ShownNotification>();
  private readonly categories = new Map<string, Button[]>();

  constructor(private readonly device: { readonly os: string; readonly appState: string }) {}

  /** The texts of the notifications, oldest first. */
  get shown(): (string | undefined)[] {
    return [...this.list.values()].map(({ request }) => request.content.body);
  }

  show(identifier: string, { data, ...content }: Content, trigger: object | null): void {
    // Android stores the data as text.
    const dataString = JSON.stringify(data ?? {});
    const kept = this.device.os === 'android' ? { dataString } : { data: JSON.parse(dataString) };
    if (this.device.os === 'ios' && /[:[,]null\b/.test(dataString))
      throw new Error(`No property list: ${dataString}`);
    this.list.set(identifier, {
      date: Date.now(),
      request: { identifier, content: { ...content, ...kept }, trigger },
    });
  }

  /** Presses the button with this label on the notification with this text. Without a label, taps the notification. */
  answer(text: string, label?: string): { answer: NotificationAnswer; opensApp: boolean } {
    const notification = [...this.list.values()].find(({ request }) => request.content.body === text);
    if (!notification) throw new Error(`No notification says "${text}"; there are: ${this.shown}`);
    const { identifier, content } = notification.request;
    const buttons = this.categories.get(content.categoryIdentifier ?? '') ?? [];
    const button = buttons.find(({ buttonTitle }) => buttonTitle === label);
    if (label && !button)
      throw new Error(`"${text}" has no button "${label}", but: ${JSON.stringify(buttons)}`);
    // After a press of a button, Android leaves the notification in the list until the app removes it.
    if (!button || this.device.os === 'ios') this.list.delete(identifier);
    return {
      answer: { actionIdentifier: button?.identifier ?? tap, notification },
      opensApp: button?.options?.opensAppToForeground ?? true,
    };
  }

  modulesFor(app: AppProcess) {
    return {
      ExpoPushTokenManager: { getDevicePushTokenAsync: () => app.later(() => 'played-push-token') },
      ExpoNotificationChannelManager: {
        setNotificationChannelAsync: (id: string) => app.later(() => ({ id })),
      },
      ExpoNotificationCategoriesModule: {
        setNotificationCategoryAsync: (id: string, buttons: Button[]) =>
          app.later(() => void this.categories.set(id, buttons)),
      },
      ExpoNotificationScheduler: {
        scheduleNotificationAsync: (id: string, content: Content, trigger: object | null) =>
          app.later(() => {
            // Notifications that an open app shows are not simulated.
            if (this.device.appState !== 'active') this.show(id, content, trigger);
            return id;
          }),
      },
      ExpoNotificationPresenter: {
        getPresentedNotificationsAsync: () => app.later(() => [...this.list.values()]),
        dismissNotificationAsync: (id: string) => app.later(() => void this.list.delete(id)),
        dismissAllNotificationsAsync: () => app.later(() => this.list.clear()),
      },
      ExpoNotificationsEmitter: {
        getLastNotificationResponse: () => this.lastAnswer ?? null,
        clearLastNotificationResponse: () => {
          this.lastAnswer = undefined;
        },
      },
    };
  }
}
