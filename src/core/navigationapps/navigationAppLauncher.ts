import type { Translate } from 'component-kit/i18n/TranslateContext';
import type { Config } from '@/core/configuration/state/ConfigState';
import { MAPPROVIDER } from '@/core/map/mapConfig';
import { showAlert } from '@/core/utils/alerts';
import { platformKind } from '@/platform/device/platformKind';
import { canOpenLink, openLink } from '@/platform/otherapps/links';
import { startThirdPartyActivity } from '@/platform/otherapps/thirdPartyApps';

export type NavigationApp = Config['planning']['navigationApp'];

/** Texts when they come from a link in a message. */
type Degrees = number | string;

const packageOfProvider: Record<number, string> = {
  [MAPPROVIDER.SYGIC]: 'com.sygic.aura',
  [MAPPROVIDER.SYGICTRUCK]: 'com.sygic.truck',
  [MAPPROVIDER.SYGICPROFESSIONAL]: 'com.sygic.fleet',
  [MAPPROVIDER.WAZE]: 'com.waze',
};

/** Starts the company's navigation app with the destination. A dialog tells the driver of a failure. */
function startNavigationWithDeviceConfig(
  latitude: Degrees,
  longitude: Degrees,
  app: NavigationApp,
  t: Translate,
): void {
  const start = async () => {
    if (platformKind() === 'ios')
      return openLink(iosURI(latitude, longitude, app.package).replace(/\s/g, ''));
    const value = app.uri
      .replace('@@latitude_default@@', () => `${latitude}`)
      .replace('@@longitude_default@@', () => `${longitude}`);
    await startThirdPartyActivity(JSON.stringify([{ name: 'URI', value }]), app.package, `${app.action}`);
  };
  start().catch(() => alertNotInstalled(t));
}

/** The link for the app with this Android package, since iOS starts apps by links. */
function iosURI(latitude: Degrees, longitude: Degrees, appPackage: string): string {
  switch (appPackage) {
    case 'com.google.android.apps.maps':
      return `https://www.google.com/maps/dir/?api=1&dir_action=navigate&travelmode=driving&destination=${latitude},${longitude}`;
    case 'com.sygic.aura':
    case 'com.sygic.truck':
    case 'com.sygic.fleet':
      return `${appPackage}://coordinate|${longitude}|${latitude}|drive`;
    case 'com.waze':
      return `waze://?ll=${latitude},${longitude}&navigate=yes`;
    default:
      return `https://maps.apple.com/maps?daddr=${latitude},${longitude}`;
  }
}

/** Starts the app of a `MAPPROVIDER`, whatever the company has configured. */
async function startNavigation(latitude: Degrees, longitude: Degrees, provider: number, t: Translate) {
  const appPackage = packageOfProvider[provider];
  if (!appPackage && provider !== MAPPROVIDER.GOOGLE) {
    return alertFailure(t, t('mapNavigation.mapError', 'No App Config is available'));
  }
  const link = appPackage
    ? iosURI(latitude, longitude, appPackage)
    : `google.navigation:q=${latitude} + ${longitude}`;
  try {
    if (await canOpenLink(link)) await openLink(link);
    else alertNotInstalled(t);
  } catch {
    alertNotInstalled(t);
  }
}

function alertNotInstalled(t: Translate): void {
  alertFailure(t, t('mapNavigation.mapWarning', 'Required App is not installed on this device!'));
}

function alertFailure(t: Translate, message: string): void {
  showAlert(t('mapNavigation.mapErrorTitle', 'ERROR!'), message);
}

export const navigationAppLauncher = { startNavigationWithDeviceConfig, iosURI, startNavigation };
