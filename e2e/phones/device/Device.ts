import { randomUUID } from 'node:crypto';
import { cpSync, existsSync, mkdtempSync, renameSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { NotificationCentre } from './NotificationCentre';

export type OperatingSystem = 'android' | 'ios';

/** Where a build without settings looks for the services. */
const builtInHost = '://localhost:8787';

const newIosFolder = () => `file:///var/mobile/Containers/Data/Application/${randomUUID()}/`;

/** What a phone keeps, whether the app runs or not. */
export class Device {
  appState: 'active' | 'background' = 'background';
  hasNetwork = true;
  /** Ends with every connection that is open. */
  connections = new AbortController();
  /** Where the driver is. The phone changes its clock at the border, and tells no app. */
  timeZone = 'Europe/Amsterdam';
  /** Milliseconds since 1970. Between its positions the phone waits no longer than the road does. */
  private clockLead = 0;
  readonly secrets = new Map<string, string>();
  /** The options of the tasks for which the system starts the app, by their names. */
  readonly tasks = new Map<string, Record<string, unknown>>();
  /** The driver waits for the right moment, with the camera open. */
  staysInCamera = false;
  isCameraOpen = false;
  /** What he has taken after the system had ended the app. */
  latePicture?: object;
  readonly notifications: NotificationCentre;
  /** Whoever allows the location may do so for approximate positions only. */
  isLocationPrecise = true;
  /** What the driver has refused, as Expo names it: "Camera", "MediaLibrary". */
  readonly refused = new Set<string>();
  /** The names of the documents that were opened. */
  readonly shownFiles: string[] = [];
  /** What the phone's voice has said. */
  readonly spoken: string[] = [];
  /** The address of the app's own folder, in which Expo's `FileSystemModule.swift` and `.kt` give whole addresses. */
  appFolder: string;
  private readonly folder = mkdtempSync(join(tmpdir(), 'corvanta-phone-'));

  constructor(
    readonly os: OperatingSystem,
    private readonly servicesUrl: string,
  ) {
    this.notifications = new NotificationCentre(this);
    this.appFolder = os === 'ios' ? newIosFolder() : 'file:///data/user/0/com.corvanta.driver/';
  }

  readonly now = (): number => Date.now() + this.clockLead;

  protected waitUntil(time: number): void {
    this.clockLead = Math.max(this.clockLead, time - Date.now());
  }

  /** The system does so when a company's VPN comes up again. The network itself stays. */
  cutConnections(): void {
    this.connections.abort(new Error('Software caused connection abort'));
    this.connections = new AbortController();
  }

  get networkState() {
    const { hasNetwork } = this;
    return {
      type: hasNetwork ? 'CELLULAR' : 'NONE',
      isConnected: hasNetwork,
      isInternetReachable: hasNetwork,
    };
  }

  fileAt(address: string): string {
    return join(this.folder, decodeURIComponent(address.replace('file://', '')));
  }

  /** The phone reaches the services of its road, and nothing else. */
  reach(url: string): string {
    const host = `://${new URL(this.servicesUrl).host}`;
    const led = url.replace(builtInHost, host);
    if (!this.hasNetwork || !led.includes(host)) throw new Error(`Unable to resolve the host of ${url}`);
    return led;
  }

  hasFile(address: string): boolean {
    return existsSync(this.fileAt(address));
  }

  /** With every new version an iPhone gives the app's folder another name. */
  protected moveAppFolder(): void {
    if (this.os !== 'ios') return;
    const former = this.appFolder;
    this.appFolder = newIosFolder();
    renameSync(this.fileAt(former), this.fileAt(this.appFolder));
  }

  /** What an iPhone hands to the next one: all of the app's files, and none of the secrets that stay with a phone. */
  takeFilesOf(other: Device): void {
    cpSync(other.fileAt(other.appFolder), this.fileAt(this.appFolder), { recursive: true });
  }

  wipe(): void {
    rmSync(this.folder, { recursive: true, force: true });
  }
}
