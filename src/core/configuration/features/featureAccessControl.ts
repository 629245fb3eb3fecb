import { appConstants } from '@/core/constants/appConstants';
import { store } from '@/core/store/store';
import { configActions } from '../state/configActions';
import {
  defaultVeldorFeaturesConfig,
  type VeldorFeaturesConfig,
  type VeldorMenuEntry,
  veldorMenuEntries,
} from './defaultVeldorFeaturesConfig';

/** Page names of the fleet platform's app and the features that they belong to. */
export const PageNamesMappedToConfigV2: Readonly<Record<string, string>> = {
  Settings: 'settings',
  ServiceTimes: 'serviceTimes',
  EcoReporting: 'ecoReporting',
  ActivityNavigator: 'activities',
  Conversations: 'messaging',
  ScheduleTab: 'scheduler',
};

const { FeatureOption, featIdsMappedToModule } = appConstants;

/** Names of real-time events and the features that they belong to. */
export const VeldorEventNamesMappedToConfig: Readonly<Record<string, string>> = {
  serviceTimesEvent: 'serviceTimes',
};

/** Grants the features that are named in the claims of the identity token. Each claim has one feature id. */
export function featureControlHelper(featureClaims: readonly { fid?: string }[]): void {
  const map: VeldorFeaturesConfig = { ...defaultVeldorFeaturesConfig };
  for (const { fid } of featureClaims) {
    const feature = fid && fid !== 'tickets' ? lookUp(featIdsMappedToModule, fid) : undefined;
    if (feature) map[feature] = FeatureOption.Available;
  }
  filterActiveModules(map);
  store.dispatch(configActions.updateVeldorFeatureConfig(map));
}

/** Updates the entries of the main menu that the driver sees. */
export function filterActiveModules(map: VeldorFeaturesConfig): void {
  const isShown = appConstants.featureControl ? (entry: VeldorMenuEntry) => isGranted(entry, map) : isSetUp;
  store.dispatch(configActions.setActiveVeldorModules(veldorMenuEntries.filter(isShown)));
}

function isGranted({ label }: VeldorMenuEntry, map: VeldorFeaturesConfig): boolean {
  const feature = lookUp(PageNamesMappedToConfigV2, label);
  const isAvailable = feature !== undefined && map[feature] === FeatureOption.Available;
  return isAvailable && (label !== 'ServiceTimes' || hasServiceTimes());
}

/** Without feature control the configuration and the company decide. */
function isSetUp({ label }: VeldorMenuEntry): boolean {
  const { company, config } = store.getState();
  switch (label) {
    case 'ServiceTimes':
      return hasServiceTimes();
    case 'ScheduleTab':
      return company.selectedCompany.setScheduledTripAccess !== FeatureOption.NotAvailable;
    case 'EcoReporting':
      return config.features.ecoReporting !== FeatureOption.NotAvailable;
    default:
      return true;
  }
}

function hasServiceTimes(): boolean {
  return store.getState().config.atWork.serviceTimes !== FeatureOption.NotAvailable;
}

/** The settings entries whose feature is not switched off. */
export function filterEnabledFeaturesSetting<Entry extends { moduleName: string }>(
  entries: readonly Entry[],
): Entry[] {
  const map = store.getState().config.veldorFeaturesConfig;
  return entries.filter(({ moduleName }) => {
    const feature = lookUp(PageNamesMappedToConfigV2, moduleName);
    const option = feature && map[feature];
    return !option || option === FeatureOption.Available;
  });
}

/** Whether an event or a push message belongs to a feature that is switched off. */
export function isFeatureDisabled(eventName: string): boolean {
  const feature = lookUp(VeldorEventNamesMappedToConfig, eventName);
  return (
    feature !== undefined &&
    store.getState().config.veldorFeaturesConfig[feature] === FeatureOption.NotAvailable
  );
}

function lookUp(table: Readonly<Record<string, string>>, name: string): string | undefined {
  return Object.hasOwn(table, name) ? table[name] : undefined;
}
