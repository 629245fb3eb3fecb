import { afterEach, beforeEach, expect, test } from 'vitest';
import { appConstants } from '@/core/constants/appConstants';
import { settingActions } from '@/core/device/state/settingActions';
import { store } from '@/core/store/store';
import { configActions } from '../state/configActions';
import { defaultVeldorFeaturesConfig } from './defaultVeldorFeaturesConfig';
import {
  featureControlHelper,
  filterActiveModules,
  filterEnabledFeaturesSetting,
  isFeatureDisabled,
} from './featureAccessControl';

const build = appConstants as { featureControl: boolean };
const menu = () => store.getState().config.activeVeldorModules.map(({ label }) => label);

beforeEach(() => {
  store.dispatch(settingActions.setClearStorage());
});
afterEach(() => {
  build.featureControl = false;
});

test('feature ids in the claims of the token grant their features, "tickets" and unknown ids grant none', () => {
  featureControlHelper([{ fid: 'rem-times' }, { fid: 'tickets' }, {}, { fid: 'toString' }]);
  expect(store.getState().config.veldorFeaturesConfig).toEqual({
    ...defaultVeldorFeaturesConfig,
    serviceTimes: 'Available',
  });

  featureControlHelper([]);
  expect(store.getState().config.veldorFeaturesConfig).toEqual(defaultVeldorFeaturesConfig);
});

test('without feature control the configuration and the company decide on the menu', () => {
  filterActiveModules({});
  expect(menu()).toEqual(['ActivityNavigator', 'Conversations']);

  store.dispatch(configActions.setServiceTimesAvailability('AvailableWithPopup'));
  store.dispatch(configActions.enableEcoReporting('Available'));
  filterActiveModules({});
  expect(menu()).toEqual(['ActivityNavigator', 'Conversations', 'ServiceTimes', 'EcoReporting']);
});

test('with feature control the granted features decide, service times also by the configuration', () => {
  build.featureControl = true;
  filterActiveModules({ scheduler: 'Available', serviceTimes: 'Available', messaging: 'NotAvailable' });
  expect(menu()).toEqual(['ScheduleTab']);

  store.dispatch(configActions.setServiceTimesAvailability('AvailableWithoutPopup'));
  filterActiveModules({ scheduler: 'Available', serviceTimes: 'Available' });
  expect(menu()).toEqual(['ServiceTimes', 'ScheduleTab']);
});

test('settings of features that are switched off are hidden, pages without a feature stay', () => {
  const entries = ['Settings', 'ServiceTimes', 'AppInfo'].map((moduleName) => ({ moduleName }));
  expect(filterEnabledFeaturesSetting(entries)).toEqual([entries[0], entries[2]]);
});

test('only an event of a feature that is switched off counts as disabled', () => {
  expect(isFeatureDisabled('serviceTimesEvent')).toBe(true);
  expect(isFeatureDisabled('driver.assetLink')).toBe(false);

  store.dispatch(configActions.updateVeldorFeatureConfig({ serviceTimes: 'Available' }));
  expect(isFeatureDisabled('serviceTimesEvent')).toBe(false);
});
