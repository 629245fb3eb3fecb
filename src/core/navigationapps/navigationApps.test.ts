import { translateToEnglish as t } from 'component-kit/i18n/TranslateContext';
import { beforeEach, expect, it, vi } from 'vitest';
import { defaultConfig } from '@/core/configuration/state/defaultConfig';
import { MAPPROVIDER } from '@/core/map/mapConfig';
import { setPlatformKind } from '@/platform/device/platformKind.node';
import { links } from '@/platform/otherapps/links.node';
import { thirdPartyApps } from '@/platform/otherapps/thirdPartyApps.node';
import { shownDialogs } from '@/platform/screen/dialogs.node';
import { generateMapURL, openRequestedMap } from './mapAppLinks';
import { navigationAppLauncher } from './navigationAppLauncher';

const { startNavigationWithDeviceConfig, startNavigation } = navigationAppLauncher;
const google = defaultConfig.planning.navigationApp;
const notInstalled = { title: 'ERROR!', message: 'Required App is not installed on this device!' };

beforeEach(() => {
  setPlatformKind('android');
  Object.assign(links, { opened: [], refusedSchemes: [] });
  Object.assign(thirdPartyApps, { installed: [], started: [] });
  shownDialogs.length = 0;
});

it('Android starts the configured app with the destination in its link, or says that it is missing', async () => {
  startNavigationWithDeviceConfig(52.1, 5.2, google, t);
  await vi.waitFor(() => expect(shownDialogs).toMatchObject([notInstalled]));

  thirdPartyApps.installed = [google.package];
  startNavigationWithDeviceConfig(52.1, 5.2, { ...google, uri: `${google.uri}&@@latitude_default@@` }, t);
  expect(thirdPartyApps.started).toEqual([
    {
      extrasJson: '[{"name":"URI","value":"google.navigation:q=52.1,5.2&@@latitude_default@@"}]',
      packageName: google.package,
      action: 'android.intent.action.VIEW',
    },
  ]);
});

it.each([
  [
    google.package,
    'https://www.google.com/maps/dir/?api=1&dir_action=navigate&travelmode=driving&destination=52.1,5.2',
  ],
  ['com.sygic.truck', 'com.sygic.truck://coordinate|5.2|52.1|drive'],
  ['com.waze', 'waze://?ll=52.1,5.2&navigate=yes'],
  ['com.other', 'https://maps.apple.com/maps?daddr=52.1,5.2'],
])('on iOS the package %s chooses the link', async (name, link) => {
  setPlatformKind('ios');
  startNavigationWithDeviceConfig('52.1', ' 5.2', { ...google, package: name }, t);
  await vi.waitFor(() => expect(links.opened).toEqual([link]));
});

it("a provider's app is started only when there is one", async () => {
  links.refusedSchemes = ['waze:'];
  for (const provider of [MAPPROVIDER.SYGICPROFESSIONAL, MAPPROVIDER.WAZE, MAPPROVIDER.NOMAPS]) {
    await startNavigation(52.1, 5.2, provider, t);
  }
  expect(links.opened).toEqual(['com.sygic.fleet://coordinate|5.2|52.1|drive']);
  expect(shownDialogs).toMatchObject([notInstalled, { message: 'No App Config is available' }]);
});

it.each([
  ['Google Maps', 'comgooglemaps://?q=52.1,5.2'],
  ['HERE WeGo Maps', 'https://share.here.com/l/52.1, 5.2'],
  ['Waze Navigation', 'waze://?ll=52.1,5.2&zoom=16&navigate=yes'],
  ['Sygic Maps', 'com.sygic.aura://coordinate|5.2|52.1|drive'],
  ['TomTom', 'tomtomhome://viewLatitude=52.1&viewLongitude=5.2&viewZoom=16'],
  ['Apple Maps', 'maps://0,0?q=Tür %232 %26daddr=x%2B5%25@52.1,5.2'],
])('the link of %s', (name, link) => {
  expect(generateMapURL(name, 52.1, 5.2, 'Tür #2 &daddr=x+5%')).toBe(link);
});

it('the caller goes on, also when the map app does not open', () => {
  links.refusedSchemes = ['maps:'];
  const onDone = vi.fn();
  openRequestedMap('None', 52.1, 5.2, '', onDone);
  expect(onDone).toHaveBeenCalledOnce();
});
