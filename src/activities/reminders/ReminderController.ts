import type { Translate } from 'component-kit/i18n/TranslateContext';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { NotificationName } from '@/core/notifications/notificationConstants';
import { WORKFLOW_CHANNEL_ID } from '@/core/notifications/notificationConstants';
import { notificationSound } from '@/core/notifications/notificationSound';
import { i18n } from '@/core/startup/i18n';
import { store } from '@/core/store/store';
import { currentAppState } from '@/platform/lifecycle/appState';
import { questionPathCreators } from '@/questionpath/actions/questionPathCreators';
import { openActivitiesScreenFromPopup } from './openActivitiesScreenFromPopup';
import { PersistentTimer } from './PersistentTimer';
import { PopupNotification } from './PopupNotification';

interface ReminderKind {
  jobKey: string;
  notificationName: NotificationName;
  notificationId: number;
  /** The flag that opens the dialog. Its action creator has the same name. */
  dialog: 'showWhatHappensPopup' | 'showIncompleteWorkflowPopup';
  /** Where a tap on the notification leads: to the running workflow, or to the list of activities. */
  opensWorkflow: boolean;
}

export interface ReminderTexts {
  title: string;
  message: string;
  actions: readonly string[];
  /** Those of the buttons that do not open the app. */
  quietActions: readonly string[];
  playSound: boolean;
}

/** The driver's answer: without `action` a tap on the notification itself. */
interface ReminderAnswer {
  action?: string;
  actions?: readonly string[];
}

/** Whether the reminder may start. A reminder that is held back starts when reminders are allowed. */
export type StartDecision = { isDue: true } | { isDue: false; isHeldBack: boolean; reason: string };

/**
 * A reminder that repeats as long as there is a reason for it, as a dialog or, when the driver has another app open, as
 * a notification. Its operations run one after the other and never reject, so that no activity fails because of its
 * reminder.
 */
export abstract class ReminderController {
  protected popupAllowed = false;
  protected t = i18n.t.bind(i18n) as Translate;
  /** Whether the reminder is held back: it has a reason to run, but reminders are not allowed now. */
  private paused = false;
  private readonly timer: PersistentTimer;
  private readonly notification: PopupNotification;
  /** Identifies the present timer, since the callback of a replaced one may still come. */
  private alarm?: object;
  private lastStep: Promise<unknown> = Promise.resolve();

  constructor(
    private readonly name: string,
    private readonly kind: ReminderKind,
  ) {
    this.timer = new PersistentTimer(kind.jobKey);
    this.notification = new PopupNotification(kind.notificationName, kind.notificationId, (answer) =>
      this.handleNotification(answer),
    );
  }

  /** Checks all conditions for the start. */
  protected abstract decideStart(): StartDecision;
  /** Checks the conditions that still have to hold when the time is over. */
  protected abstract isDue(): boolean;
  protected abstract describe(): ReminderTexts;

  /** Replaces the translation, which is that of the app at first. */
  setTranslator(t: Translate): void {
    this.t = t;
    this.notification.setTranslator(t);
  }

  reset(paused = false, popupAllowed = false): void {
    this.paused = paused;
    this.popupAllowed = popupAllowed;
  }

  /** Seconds between two reminders. */
  getInterval(): number {
    return store.getState().config.questionPath.whatHappensRepeatIntervalInSec || 60;
  }

  start(): Promise<void> {
    return this.inTurn(() => this.startNow());
  }

  /** Starts a reminder that was held back, if reminders are allowed. */
  resume(): Promise<void> {
    return this.inTurn(() => this.resumeNow());
  }

  /** Holds a running reminder back. */
  pause(): Promise<void> {
    return this.inTurn(() => this.pauseNow());
  }

  stop(reason = 'None'): Promise<void> {
    return this.inTurn(async () => {
      this.paused = false;
      if (await this.stopAlarm()) {
        this.log(`Stop timer. - reason: ${reason}`);
        this.showPopup(false);
      }
      // The notification has no reason any more.
      await this.notification.hide();
    });
  }

  /** Starts the interval anew if the reminder is running. */
  restart(): Promise<void> {
    return this.inTurn(async () => {
      if (await this.stopAlarm()) await this.startNow();
    });
  }

  /**
   * Allows or forbids reminders. When they are allowed, a reminder that was held back continues. One that is running is
   * held back in either case.
   */
  setPopupAllowed(allowed: boolean): Promise<void> {
    this.popupAllowed = allowed;
    return this.inTurn(async () => {
      if (allowed && this.paused) return this.resumeNow();
      await this.pauseNow();
      // Closes an open reminder, which would otherwise wait for the next driver.
      if (!allowed) await this.show(false);
    });
  }

  /**
   * Takes the driver's answer to the notification. The reminder goes on after any answer, until the driver does what it
   * asks for.
   */
  async handleNotification({ action, actions = [] }: ReminderAnswer): Promise<void> {
    const [wayIntoApp, ...others] = actions;
    void notificationSound.playNotification(WORKFLOW_CHANNEL_ID, true);
    store.dispatch(questionPathCreators[this.kind.dialog](false));
    // The only button of a notification just closes it.
    if (others.length > 0 && (action === undefined || action === wayIntoApp)) {
      openActivitiesScreenFromPopup(this.kind.opensWorkflow, store.dispatch);
    } else {
      await this.notification.hide();
    }
  }

  protected log(text: string): void {
    logger.info(LogFeatures.ACTIVITIES, `${this.name} | ${text}`);
  }

  /** Whether a reminder that was held back still has a reason. */
  protected isStillWanted(): boolean {
    return true;
  }

  protected isShown(): boolean {
    return store.getState().questionPath[this.kind.dialog];
  }

  /** Shows the reminder as a dialog or a notification, or hides it. */
  protected async show(isDue: boolean): Promise<void> {
    const isNotification = this.isNotificationMode();
    this.showPopup(isDue && !isNotification);
    if (isDue && isNotification) {
      const { title, message, actions, playSound, quietActions } = this.describe();
      await this.notification.show(title, message, actions, playSound, quietActions);
    } else {
      await this.notification.hide();
    }
  }

  protected inTurn(step: () => Promise<void>): Promise<void> {
    const result = this.lastStep.then(step).catch((error: unknown) => {
      logger.error(LogFeatures.ACTIVITIES, `${this.name} | failed: `, String(error));
    });
    this.lastStep = result;
    return result;
  }

  private async startNow(): Promise<void> {
    const decision = this.decideStart();
    this.paused = !decision.isDue && decision.isHeldBack;
    if (decision.isDue) {
      await this.startAlarm();
    } else {
      await this.stopAlarm();
      this.log(`Start aborted. Reason: ${decision.reason}`);
    }
  }

  private async resumeNow(): Promise<void> {
    if (!this.paused || !this.popupAllowed) return;
    this.paused = false;
    if (this.isStillWanted()) await this.startNow();
  }

  private async pauseNow(): Promise<void> {
    if (await this.stopAlarm()) this.paused = true;
  }

  private async startAlarm(): Promise<void> {
    const alarm = {};
    this.alarm = alarm;
    const onElapsed = () => void this.inTurn(() => this.alarmTask(alarm));
    await this.timer.start(onElapsed, this.getInterval() * 1000);
  }

  private stopAlarm(): Promise<boolean> {
    this.alarm = undefined;
    return this.timer.stop();
  }

  private async alarmTask(alarm: object): Promise<void> {
    if (alarm !== this.alarm) return;
    const isDue = this.isDue();
    if (isDue) await this.startAlarm();
    else await this.stopAlarm();
    await this.show(isDue);
  }

  private isNotificationMode(): boolean {
    const { popupWhenInBackground } = store.getState().config.general;
    return currentAppState() !== 'active' && popupWhenInBackground === 'Notification';
  }

  private showPopup(show: boolean): void {
    const setShown = questionPathCreators[this.kind.dialog];
    // A dialog that is still open is closed and opened again.
    if (show && this.isShown()) store.dispatch(setShown(false));
    if (show !== this.isShown()) store.dispatch(setShown(show));
    if (show) void notificationSound.playNotification(WORKFLOW_CHANNEL_ID);
  }
}
