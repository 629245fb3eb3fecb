import { randomUUID } from 'node:crypto';
import { cpSync, existsSync, mkdtempSync, renameSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { NotificationCentre } from './NotificationCentre';
import { Permissions } from './Permissions';

export type OperatingSystem = 'android' | 'ios';

/** The address of the services in a build without settings. */
const builtInHost = '://localhost:8787';

const newIosFolder = () => `file:///var/mobile/Containers/Data/Application/${randomUUID()}/`;

/** The state of a phone, which stays when the app ends. */
export class Device {
  appState: 'active' | 'background' = 'background';
  hasNetwork = true;
  /** Aborted when all open connections are cut. */
  connections = new AbortController();
  /** The time zone at the driver's position. At a border the phone changes its clock without telling any app. */
  timeZone = 'Europe/Amsterdam';
  /** Milliseconds by which the phone's clock is ahead. It jumps to the next position, because a road cannot wait. */
  private clockLead = 0;
  readonly secrets = new Map<string, string>();
  /** The options of the tasks for which the system starts the app, by their names. */
  readonly tasks = new Map<string, Record<string, unknown>>();
  /** Keeps the camera open, as a driver does who waits for the right moment. */
  staysInCamera = false;
  isCameraOpen = false;
  /** The picture that the driver has taken after the system has ended the app. */
  latePicture?: object;
  readonly notifications: NotificationCentre;
  /** The driver can allow the location but only an approximate one. */
  isLocationPrecise = true;
  readonly permissions: Permissions;
  /** The names of the documents that were opened. */
  readonly shownFiles: string[] = [];
  /** The texts that the phone has read aloud. */
  readonly spoken: string[] = [];
  /** The address of the app's own folder. Expo's `FileSystemModule.swift` and `.kt` return all addresses within it. */
  appFolder: string;
  private readonly folder = mkdtempSync(join(tmpdir(), 'corvanta-phone-'));

  constructor(
    readonly os: OperatingSystem,
    private readonly servicesUrl: string,
  ) {
    this.notifications = new NotificationCentre(this);
    this.permissions = new Permissions(os, () => this.cover());
    this.appFolder = os === 'ios' ? newIosFolder() : 'file:///data/user/0/com.corvanta.driver/';
  }

  readonly now = (): number => Date.now() + this.clockLead;

  /** Something of the system covers the app for a moment. */
  protected async cover(): Promise<void> {}

  protected waitUntil(time: number): void {
    this.clockLead = Math.max(this.clockLead, time - Date.now());
  }

  /** Cuts all connections, as the system does when a company's VPN reconnects. The network itself stays. */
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

  /** Replaces the address of the services by that of the road. All others are refused. */
  reach(url: string): string {
    const host = `://${new URL(this.servicesUrl).host}`;
    const led = url.replace(builtInHost, host);
    if (!this.hasNetwork || !led.includes(host)) throw new Error(`Unable to resolve the host of ${url}`);
    return led;
  }

  hasFile(address: string): boolean {
    return existsSync(this.fileAt(address));
  }

  /** An iPhone renames the app's folder with every update. */
  protected moveAppFolder(): void {
    if (this.os !== 'ios') return;
    const former = this.appFolder;
    this.appFolder = newIosFolder();
    renameSync(this.fileAt(former), this.fileAt(this.appFolder));
  }

  /** Copies the files that an iPhone transfers to a new one: all files of the app, but no secrets of the phone. */
  takeFilesOf(other: Device): void {
    cpSync(other.fileAt(other.appFolder), this.fileAt(this.appFolder), { recursive: true });
  }

  wipe(): void {
    rmSync(this.folder, { recursive: true, force: true });
  }
}
