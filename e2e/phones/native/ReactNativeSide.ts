import type { AppProcess } from '../device/AppProcess';
import type { Device } from '../device/Device';
import { type Screen, screenInsets, screenSize } from '../device/Screen';
import { lenient } from './lenient';
import { webSocketModule } from './network';
import { NfcSheet } from './nfc';
import { permissionsAndroid } from './permissions';
import { playedPicture } from './pictures';

/** The app needs these modules, but no result of theirs. */
const idleModules = `
  AccessibilityInfo AccessibilityManager Appearance BlobModule Clipboard DeviceEventManager FileReaderModule
  HeadlessJsTaskSupport ImageLoader KeyboardObserver Networking SoundManager StatusBarManager ToastAndroid Vibration
  RNCDatePicker RNCTimePicker RNCMaterialDatePicker RNCMaterialTimePicker RNCWebViewModule RNSModule
  RNSVGRenderableModule MLRNCameraModule MLRNImagesModule MLRNLocationModule MLRNLogModule
  MLRNMapViewModule MLRNNetworkModule MLRNOfflineModule MLRNStaticMapModule MLRNVectorSourceModule
  MLRNGeoJSONSourceModule MLRNPointAnnotationModule MLRNTransformRequestModule`
  .trim()
  .split(/\s+/);

const errorLevel = 3;

const withConstants = (constants: object, functions?: object) =>
  lenient({ getConstants: () => constants, ...constants, ...functions });

/** The native side of React Native and its packages. */
export class ReactNativeSide {
  readonly nfcSheet: NfcSheet;
  /** React numbers its roots 1, 11, 21 and so on. */
  private rootTag = -9;
  private readonly callable = new Map<string, () => { emit(name: string, event: unknown): void }>();

  constructor(
    private readonly app: AppProcess,
    private readonly device: Device,
    screen: Screen,
  ) {
    this.nfcSheet = new NfcSheet(app);
    const modules: Record<string, object | undefined> = {
      ...Object.fromEntries(idleModules.map((name) => [name, withConstants({})])),
      ...this.runtimeModules(),
      ...this.deviceModules(),
      ...this.animationModules(),
      RNSVGSvgViewModule: {
        toDataURL: (_view: number, _options: unknown, tell: (png: string) => void) => tell(playedPicture),
      },
      NativeDOMCxx: screen.dom,
      WebSocketModule: webSocketModule(app, device, this.emit),
    };
    Object.assign(app.global, {
      RN$Bridgeless: true,
      RN$registerCallableModule: this.callable.set.bind(this.callable),
      __nativeComponentRegistry__hasComponent: () => true,
      nativeFabricUIManager: screen.uiManager,
      nativeModuleProxy: new Proxy({}, { get: (_, name: string) => modules[name] ?? null }),
      nativePerformanceNow: app.now,
      nativeLoggingHook: (text: string, level: number) => level >= errorLevel && app.reportFault(text),
    });
  }

  readonly emit = (name: string, event: unknown): void =>
    this.app.run(() => this.callable.get('RCTDeviceEventEmitter')?.().emit(name, event));

  showScreens(): void {
    this.rootTag += 10;
    const parameters = { rootTag: this.rootTag, initialProps: {}, fabric: true };
    this.app.run(() => this.app.global.RN$AppRegistry.runApplication('main', parameters));
  }

  closeScreens(): void {
    this.app.run(() => this.app.global.RN$stopSurface(this.rootTag));
  }

  private runtimeModules() {
    const { app } = this;
    return {
      ExceptionsManager: lenient({
        reportException: ({ message, stack }: { message: string; stack: { methodName: string }[] }) =>
          app.reportFault(
            `${message} in ${stack
              .slice(0, 8)
              .map(({ methodName }) => methodName)
              .join(' < ')}`,
          ),
      }),
      NativeMicrotasksCxx: { queueMicrotask: (job: () => void) => queueMicrotask(() => app.run(job)) },
      NativeIdleCallbacksCxx: {
        requestIdleCallback: (job: (deadline: object) => void) =>
          app.after(1, () => job({ didTimeout: false, timeRemaining: () => 50 })),
        cancelIdleCallback: app.cancel,
      },
      NativePerformanceCxx: lenient({
        now: app.now,
        timeOrigin: () => 0,
        getSupportedPerformanceEntryTypes: () => [],
      }),
      NativeReactNativeFeatureFlagsCxx: lenient({}),
    };
  }

  private deviceModules() {
    const { device } = this;
    const isAndroid = device.os === 'android';
    const points = { ...screenSize, scale: 1, fontScale: 1, densityDpi: 160 };
    const links = lenient({
      getInitialURL: async () => null,
      canOpenURL: async () => true,
      openURL: async () => undefined,
    });
    const alert = (content: object) =>
      this.app.reportFault(`An alert that no road expects: ${JSON.stringify(content)}`);
    return {
      PlatformConstants: withConstants({
        isTesting: false,
        reactNativeVersion: { major: 0, minor: 88, patch: 2 },
        ...(isAndroid
          ? { Version: 35, Release: '15', uiMode: 'normal' }
          : { osVersion: '18.0', systemName: 'iOS', interfaceIdiom: 'phone' }),
      }),
      DeviceInfo: withConstants({
        Dimensions: isAndroid
          ? { windowPhysicalPixels: points, screenPhysicalPixels: points }
          : { window: points, screen: points },
      }),
      SourceCode: withConstants({
        scriptURL: isAndroid ? 'assets://index.android.bundle' : 'file:///app/main.jsbundle',
      }),
      SettingsManager: withConstants({ settings: {} }),
      AppState: withConstants(
        { initialAppState: device.appState },
        { getCurrentAppState: (tell: (state: object) => void) => tell({ app_state: device.appState }) },
      ),
      I18nManager: withConstants({ isRTL: false, doLeftAndRightSwapInRTL: true }),
      RNCSafeAreaContext: withConstants({
        initialWindowMetrics: { frame: { x: 0, y: 0, ...screenSize }, insets: screenInsets },
      }),
      PermissionsAndroid: permissionsAndroid(device),
      DialogManagerAndroid: withConstants({}, { showAlert: alert }),
      AlertManager: { alertWithArgs: alert },
      [isAndroid ? 'IntentAndroid' : 'LinkingManager']: links,
      NfcManager: this.nfcSheet.module,
    };
  }

  /** Every animation ends almost at once. */
  private animationModules() {
    const { app } = this;
    const running = new Map<number, number>();
    const animated = lenient({
      startAnimatingNode: (
        id: number,
        _node: number,
        { toValue }: { toValue: number },
        done: (end: object) => void,
      ) =>
        running.set(
          id,
          app.after(30, () => done({ finished: true, value: toValue })),
        ),
      stopAnimation: (id: number) => app.cancel(running.get(id)),
      queueAndExecuteBatchedOperations: undefined,
    });
    const installing = (name: string, proxy: object) =>
      lenient({ installTurboModule: () => Reflect.set(app.global, name, proxy) });
    return {
      NativeAnimatedModule: animated,
      NativeAnimatedTurboModule: animated,
      WorkletsModule: installing(
        '__workletsModuleProxy',
        // There is no second engine that could change a shared value.
        lenient({ synchronizableGetDirty: () => false }, () => ({})),
      ),
      ReanimatedModule: installing('__reanimatedModuleProxy', lenient({})),
      RNGestureHandlerModule: lenient({}, () => true),
    };
  }
}
