export interface VeldorMenuEntry {
  /** Number of the page. */
  id: number;
  /** Name of the page. */
  label: 'ActivityNavigator' | 'Conversations' | 'ServiceTimes' | 'EcoReporting' | 'ScheduleTab';
  icon: string;
  iconType: 'material-outlined' | 'icomoon' | 'fluent';
  /** Whether the entry can carry a counter. */
  badge?: boolean;
}

/**
 * The fleet platform's main menu in its order, as plain data: the entries that a driver sees are saved. The
 * navigation adds the pages.
 */
export const veldorMenuEntries: readonly VeldorMenuEntry[] = [
  { id: 28, label: 'ActivityNavigator', icon: 'watch-later', iconType: 'material-outlined' },
  { id: 29, label: 'Conversations', icon: 'message', iconType: 'material-outlined', badge: true },
  { id: 10, label: 'ServiceTimes', icon: 'tachograph-custom', iconType: 'icomoon' },
  { id: 40, label: 'EcoReporting', icon: 'LeafTwoRegular', iconType: 'fluent' },
  { id: 44, label: 'ScheduleTab', icon: 'note', iconType: 'material-outlined', badge: true },
];

/** Feature key to "Available" or "NotAvailable"; "driver-app" may stand beside the five. */
export type VeldorFeaturesConfig = Record<string, 'Available' | 'NotAvailable'>;

/** What a driver may use before an identity token grants anything. */
export const defaultVeldorFeaturesConfig: Readonly<VeldorFeaturesConfig> = {
  messaging: 'NotAvailable',
  serviceTimes: 'NotAvailable',
  activities: 'NotAvailable',
  ecoReporting: 'NotAvailable',
  scheduler: 'NotAvailable',
};
