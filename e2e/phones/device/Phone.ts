import { randomUUID } from 'node:crypto';
import { setTimeout as wait } from 'node:timers/promises';
import { ExpoSide } from '../native/ExpoSide';
import type { NfcSheet } from '../native/nfc';
import { newPicture } from '../native/pictures';
import { ReactNativeSide } from '../native/ReactNativeSide';
import { AppProcess } from './AppProcess';
import { Device, type OperatingSystem } from './Device';
import { Screen, screenSize } from './Screen';

interface RunningApp {
  app: AppProcess;
  screen: Screen;
  reactNative: ReactNativeSide;
  expo: ExpoSide;
  hasScreens: boolean;
}

const positionTask = 'LocationUpdate';
const notificationTask = 'NotificationEvents';

/** Milliseconds without events after which Android ends an app that it has started without a screen. */
const rest = 2000;
/** Milliseconds in which the driver answers a question of the system. */
const answerTime = 50;

/**
 * A phone with the app. It runs the release bundle with React Native's real renderer and the phone variants of
 * `src/platform`. Only the native side is simulated. This does not test layout, drawing, or code in Kotlin and Swift.
 */
export class Phone extends Device {
  /** Errors in the console, exceptions, and calls that a real phone would refuse. */
  readonly faults = new Set<string>();
  private running?: RunningApp;

  constructor(
    os: OperatingSystem,
    servicesUrl: string,
    private readonly bundle: string,
  ) {
    super(os, servicesUrl);
  }

  get screen(): Screen {
    if (!this.running?.hasScreens) throw new Error('The app is not open');
    return this.running.screen;
  }

  get nfcSheet(): NfcSheet {
    if (!this.running) throw new Error('The app does not run');
    return this.running.reactNative.nfcSheet;
  }

  get isSounding(): boolean {
    return this.running?.expo.sound.isPlaying ?? false;
  }

  get isBusy(): boolean {
    return this.running?.app.isBusy ?? false;
  }

  /** The options with which the system tracks the vehicle. Undefined while it does not. */
  get tracking() {
    return this.tasks.get(positionTask);
  }

  open(): void {
    this.setAppState('active');
    const running = this.start();
    if (!running.hasScreens) running.reactNative.showScreens();
    running.hasScreens = true;
  }

  putAway(): void {
    this.setAppState('background');
  }

  /** Closes the screens of an app in the background, as Android does. Its process may go on with all its memory. */
  closeScreens(): void {
    if (this.os === 'ios') throw new Error('An iPhone keeps the screens for as long as the process');
    this.putAway();
    if (!this.running?.hasScreens) return;
    this.running.reactNative.closeScreens();
    this.running.expo.sound.closeScreens();
    this.running.hasScreens = false;
  }

  /** The driver removes the app from the list of recent apps. */
  swipeAway(): void {
    if (this.running?.expo.isKept) this.closeScreens();
    else this.kill();
  }

  /** Restarts the app in its process, with new modules and, if it had any, new screens. */
  private reload(): void {
    const hadScreens = this.running?.hasScreens;
    this.running?.app.end();
    this.running = undefined;
    // The old modules have taken the picture already.
    this.latePicture = undefined;
    if (hadScreens) this.open();
  }

  /** Ends the process without telling the app. */
  kill(): void {
    this.running?.app.end();
    this.running = undefined;
    this.appState = 'background';
  }

  /** Ends the process as soon as the screen shows this test id or text, and opens the app again. */
  async restartAtSight(name: string | RegExp, act: () => Promise<void>): Promise<void> {
    const { screen } = this;
    if (screen.find(name)) throw new Error(`${name} is on view already`);
    const isSeen = new Promise<void>((resolve) => {
      screen.onShown = () => screen.find(name) && resolve(this.kill());
    });
    await act();
    await isSeen;
    this.open();
  }

  /** Ends the app while its camera is open. The driver then takes his photo and returns to new screens. */
  endBehindCamera(end = () => this.kill()): void {
    end();
    this.latePicture = newPicture(this);
    this.isCameraOpen = this.staysInCamera = false;
    this.open();
  }

  /** Installs an update while the app is closed. */
  updateApp(): void {
    this.kill();
    this.moveAppFolder();
  }

  setNetwork(isThere: boolean): void {
    this.hasNetwork = isThere;
    this.running?.expo.emit('ExpoNetwork', 'onNetworkStateChanged', this.networkState);
  }

  /** 0 hides the keyboard. */
  showKeyboard(height: number): void {
    const endCoordinates = {
      screenX: 0,
      screenY: screenSize.height - height,
      width: screenSize.width,
      height,
    };
    for (const moment of this.os === 'ios' ? ['Will', 'Did'] : ['Did']) {
      this.running?.reactNative.emit(`keyboard${moment}${height ? 'Show' : 'Hide'}`, {
        endCoordinates,
        duration: 0,
      });
    }
  }

  /** Starts the app without a screen if necessary. Resolves when it has handled the position. Metres per second. */
  reportPosition(timestamp: number, latitude: number, speed: number): Promise<void> {
    this.waitUntil(timestamp);
    const coords = { latitude, longitude: 5.12, speed, accuracy: 5, altitude: 1, heading: 0 };
    return this.runTask(positionTask, { locations: [{ timestamp, coords }] });
  }

  /** Sends a push that has only data, to an app that is not open. Resolves when the system may end the app again. */
  receivePush(data: object): Promise<void> {
    const envelope =
      this.os === 'android' ? { messageId: randomUUID() } : { aps: { 'content-available': 1 } };
    return this.runTask(notificationTask, { data, ...envelope });
  }

  /** Sends a push that iOS shows itself. */
  receiveAlert(category: string, title: string, body: string): void {
    const payload = { aps: { category, alert: { title, body } } };
    this.notifications.show(
      randomUUID(),
      { title, body, categoryIdentifier: category },
      { type: 'push', payload },
    );
  }

  /** Presses the button with this label on the notification with this text. Without a label, taps the notification. */
  async answerNotification(text: string, label?: string): Promise<void> {
    const { answer, opensApp } = this.notifications.answer(text, label);
    const isQuietOnAndroid = this.os === 'android' && !opensApp;
    if (!isQuietOnAndroid) {
      this.notifications.lastAnswer = answer;
      this.running?.expo.emit('ExpoNotificationsEmitter', 'onDidReceiveNotificationResponse', answer);
      if (opensApp) this.open();
      else this.start();
    }
    // Android also reports each press of a button to the task.
    if (this.os === 'android' && label) await this.runTask(notificationTask, answer);
  }

  private async runTask(name: string, data: object): Promise<void> {
    if (!this.tasks.has(name)) throw new Error(`The app has not asked the system for the task ${name}`);
    const running = this.start();
    running.app.sleep(false);
    await running.expo.runTask(name, data);
    if (this.appState === 'active') return;
    running.app.sleep(true);
    if (this.os === 'ios' || running.hasScreens || running.expo.isKept) return;
    // Requests that the app is still sending arrive. The next event starts another process.
    const end = Date.now() + rest;
    while (running.app.isBusy && Date.now() < end) await wait(10);
    if (this.running === running && !running.hasScreens) this.kill();
  }

  /** Android then pauses the app like one in the background. */
  protected override async cover(): Promise<void> {
    const { running, appState } = this;
    if (!running || appState !== 'active') return;
    const tell = (app_state: string) => running.reactNative.emit('appStateDidChange', { app_state });
    tell(this.os === 'ios' ? 'inactive' : 'background');
    running.app.sleep(this.os === 'android');
    await wait(answerTime);
    if (this.running !== running || this.appState !== 'active') return;
    tell('active');
    running.app.sleep(false);
  }

  private setAppState(state: Device['appState']): void {
    if (state === this.appState) return;
    this.appState = state;
    this.running?.reactNative.emit('appStateDidChange', { app_state: state });
    this.running?.expo.sound.changeAppState(state);
    this.running?.app.sleep(state === 'background');
  }

  private start(): RunningApp {
    if (this.running) return this.running;
    const readZone = () => {
      const isNew = process.env.TZ !== this.timeZone;
      process.env.TZ = this.timeZone;
      return isNew;
    };
    readZone();
    const reportFault = (fault: string) => this.faults.add(fault.split('\n', 10).join('\n'));
    const app = new AppProcess(reportFault, this.now, readZone);
    const screen = new Screen(app, this);
    const reactNative = new ReactNativeSide(app, this, screen);
    this.running = {
      app,
      screen,
      reactNative,
      expo: new ExpoSide(app, this, () => this.reload()),
      hasScreens: false,
    };
    app.load(this.bundle);
    return this.running;
  }
}
