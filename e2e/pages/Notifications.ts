import { expect, type Page } from '@playwright/test';
import type { NotificationEvent } from '@/platform/notifications/NotificationEvent';
import type { PushData } from '../../services/realtime/pushes';
import { reopenApp } from '../support/reopenApp';

/** The device's side of pushes: the push service, the list of notifications, and whether the app is visible. */
export class Notifications {
  shown: NotificationEvent[] = [];

  private constructor(private readonly page: Page) {}

  /** To be called before the app is opened. */
  static async of(page: Page): Promise<Notifications> {
    const notifications = new Notifications(page);
    await page.exposeFunction('noteShown', (shown: NotificationEvent[]) => {
      notifications.shown = shown;
    });
    await page.addInitScript(`addEventListener('notificationsShown', ({ detail }) => noteShown(detail))`);
    return notifications;
  }

  giveToken(token: string): Promise<void> {
    return this.send('pushToken', token);
  }

  push(data: PushData): Promise<void> {
    return this.send('push', data);
  }

  /** Sends a push while another app is open. Returns the notification that the driver gets. */
  async pushInBackground(data: PushData, message: string): Promise<NotificationEvent> {
    await this.setVisibility('hidden');
    await this.push(data);
    const find = () => this.shown.find((notification) => notification.message === message);
    await expect.poll(find).toBeDefined();
    return find() as NotificationEvent;
  }

  /** Taps the notification, or presses one of its buttons. The last button does not open the app. */
  async answer(notification: NotificationEvent, action?: string): Promise<void> {
    if (action) expect(notification.actions).toContain(action);
    await this.send('notificationAnswer', { ...notification, action });
    if (!action || action !== notification.actions?.at(-1)) await this.setVisibility('visible');
  }

  /** Answers the notification after the system has ended the app, which is then started. */
  async answerAfterEnd(notification: NotificationEvent, action?: string): Promise<void> {
    await reopenApp(this.page);
    await this.send('notificationAnswer', { ...notification, action });
  }

  setVisibility(state: 'visible' | 'hidden'): Promise<void> {
    return this.page.evaluate((value) => {
      Object.defineProperty(document, 'visibilityState', { value, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, state);
  }

  private send(name: string, detail: unknown): Promise<void> {
    return this.page.evaluate(
      ([type, content]) => void dispatchEvent(new CustomEvent(type, { detail: content })),
      [name, detail] as const,
    );
  }
}
