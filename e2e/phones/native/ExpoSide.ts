import { randomUUID } from 'node:crypto';
import type { AppProcess } from '../device/AppProcess';
import type { Device } from '../device/Device';
import { cryptoModules } from './crypto';
import { lenient } from './lenient';
import { fetchModule } from './network';
import { locationPermissions, notificationPermissions, picturePermissions } from './permissions';
import { pictureModules } from './pictures';
import { EventEmitter, SharedObject } from './sharedObjects';
import { Loudspeaker } from './sound';
import { fileSystemModule, secureStoreModule, sqliteModule } from './storage';

/** These modules exist only in development builds. */
const absentModules = ['ExpoGo', 'ExpoUpdates', 'ExpoDevLauncher', 'ExpoObserve', 'NativeModulesProxy'];
const taskEvent = 'TaskManager.executeTask';

/** The native side of Expo's packages. */
export class ExpoSide {
  private readonly modules = new Map<string, EventEmitter>();
  private readonly played: Record<string, object | undefined>;
  private readonly runningTasks = new Map<string, () => void>();
  readonly sound: Loudspeaker;
  /** Whether Android keeps the process, because a foreground service shows its notification. */
  isKept = false;

  constructor(
    private readonly app: AppProcess,
    private readonly device: Device,
    reload: () => void,
  ) {
    this.sound = new Loudspeaker(device);
    this.played = {
      ExpoSQLite: sqliteModule(app, device),
      FileSystem: fileSystemModule(app, device),
      ExpoSecureStore: secureStoreModule(app, device),
      ExpoFetchModule: fetchModule(app, device),
      ...this.sound.modules,
      ...cryptoModules(app),
      ...pictureModules(app, device, picturePermissions(device)),
      ...device.notifications.modulesFor(app),
      ...this.deviceModules(),
      ...this.backgroundModules(),
    };
    app.global.expo = {
      EventEmitter,
      SharedObject,
      NativeModule: class extends EventEmitter {},
      SharedRef: class extends SharedObject {},
      reloadAppAsync: async () => void setImmediate(reload),
      uuidv4: randomUUID,
      getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
      modules: new Proxy(
        {},
        { get: (_, name: string) => (absentModules.includes(name) ? undefined : this.module(name)) },
      ),
    };
  }

  emit(module: string, name: string, event: unknown): void {
    this.app.run(() => this.module(module).emit(name, event));
  }

  /** Resolves when the app tells the system that it has finished the task. */
  runTask(taskName: string, data: object): Promise<void> {
    const eventId = randomUUID();
    return new Promise((resolve) => {
      this.runningTasks.set(eventId, resolve);
      this.emit('ExpoTaskManager', taskEvent, { data, executionInfo: { eventId, taskName } });
    });
  }

  private module(name: string): EventEmitter {
    const module =
      this.modules.get(name) ??
      lenient(Object.assign(new EventEmitter(), { __expo_module_name__: name }, this.played[name]));
    this.modules.set(name, module);
    return module;
  }

  private deviceModules() {
    const { os } = this.device;
    return {
      ExponentConstants: { manifest: { name: 'Corvanta', scheme: 'corvanta' }, executionEnvironment: 'bare' },
      ExpoApplication: {
        applicationId: 'com.corvanta.driver',
        applicationName: 'Corvanta',
        nativeApplicationVersion: '1.0.0',
        nativeBuildVersion: '1',
        androidId: 'played',
        getIosIdForVendorAsync: async () => 'played',
      },
      ExpoDevice: {
        deviceType: 1,
        osName: os === 'android' ? 'Android' : 'iOS',
        osVersion: '15',
        manufacturer: 'Maker',
        modelName: 'Model',
        isDevice: true,
        hasPlatformFeatureAsync: async () => true,
      },
      ExpoLocalization: {
        getLocales: () => [{ languageCode: 'en', languageTag: 'en', regionCode: null }],
        getCalendars: () => [{ uses24hourClock: true, timeZone: this.device.timeZone }],
      },
      ExpoNetwork: { getNetworkStateAsync: async () => this.device.networkState },
      ExpoBattery: { getBatteryLevelAsync: async () => 0.8 },
      ExpoScreenOrientation: { getOrientationAsync: async () => 1 },
      ExpoFontLoader: { getLoadedFonts: () => [] },
      ExpoAsset: { downloadAsync: async (address: string) => address },
      ExpoNotificationPermissionsModule: notificationPermissions(this.device),
    };
  }

  private backgroundModules() {
    const { app, device } = this;
    const { tasks } = device;
    return {
      ExpoTaskManager: {
        EVENT_NAME: taskEvent,
        getTaskOptionsAsync: (name: string) => app.later(() => tasks.get(name) ?? null),
        notifyTaskFinishedAsync: async (_name: string, { eventId }: { eventId: string }) =>
          this.runningTasks.get(eventId)?.(),
      },
      ExpoBackgroundNotificationTasksModule: {
        registerTaskAsync: (name: string) => app.later(() => void tasks.set(name, {})),
      },
      ExpoLocation: {
        ...locationPermissions(device),
        hasServicesEnabledAsync: async () => true,
        watchPositionImplAsync: async (watchId: number) => {
          const location = { timestamp: Date.now(), coords: { latitude: 52.09, longitude: 5.12 } };
          app.after(0, () => this.emit('ExpoLocation', 'Expo.locationChanged', { watchId, location }));
        },
        hasStartedLocationUpdatesAsync: (name: string) => app.later(() => tasks.has(name)),
        stopLocationUpdatesAsync: (name: string) =>
          app.later(() => {
            tasks.delete(name);
            this.isKept = false;
          }),
        startLocationUpdatesAsync: (name: string, options: Record<string, unknown>) =>
          app.later(() => {
            if (device.permissions.of('location') !== 'granted')
              throw new Error('Not authorized to use background location services');
            if (device.os === 'android' && device.appState !== 'active' && options.foregroundService) {
              throw new Error('A foreground service cannot be started in the background');
            }
            tasks.set(name, structuredClone(options));
            this.isKept ||= device.os === 'android' && !!options.foregroundService;
          }),
      },
    };
  }
}
