import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { failureText } from '@/core/utils/failures';
import { openLink } from '@/platform/otherapps/links';

export const mapsSchemes = {
  GOOGLE: 'comgooglemaps://',
  APPLE: 'maps://',
  HERE_WEGO: 'https://share.here.com',
  WAZE: 'waze://',
  SYGIC: 'com.sygic.aura://',
  TOMTOM: 'tomtomhome://',
  HERE_WEGO_APP_SCHEMA: 'here-route://',
} as const;

/** The driver's choice of a map app is stored as one of these texts. */
export const mapsSupportedApplicationsName = {
  Apple: 'Apple Maps',
  Google: 'Google Maps',
  HereWeGo: 'HERE WeGo Maps',
  Sygic: 'Sygic Maps',
  Waze: 'Waze Navigation',
  TomTom: 'TomTom',
} as const;

/**
 * Whether the driver has chosen a map app. Otherwise the stored text is "None" in the language of the day of that
 * choice.
 */
export function isMapAppName(text: string | undefined): boolean {
  return Object.values<string | undefined>(mapsSupportedApplicationsName).includes(text);
}

/** The label can be the text of a chat message: nothing in it may end or change the link. */
export function escapeLinkLabel(label: string): string {
  return label.replace(/[%&#+]/g, encodeURIComponent);
}

/** The link that shows the position in this map app. */
export function generateMapURL(appName: string, latitude: number, longitude: number, label: string): string {
  const names = mapsSupportedApplicationsName;
  switch (appName) {
    case names.Google:
      return `${mapsSchemes.GOOGLE}?q=${latitude},${longitude}`;
    case names.HereWeGo:
      return `${mapsSchemes.HERE_WEGO}/l/${latitude}, ${longitude}`;
    case names.Waze:
      return `${mapsSchemes.WAZE}?ll=${latitude},${longitude}&zoom=16&navigate=yes`;
    case names.Sygic:
      return `${mapsSchemes.SYGIC}coordinate|${longitude}|${latitude}|drive`;
    case names.TomTom:
      return `${mapsSchemes.TOMTOM}viewLatitude=${latitude}&viewLongitude=${longitude}&viewZoom=16`;
    default:
      return `${mapsSchemes.APPLE}0,0?q=${escapeLinkLabel(label)}@${latitude},${longitude}`;
  }
}

/** Calls `onDone` at once, without waiting for the map app. A failure is only logged. */
export function openRequestedMap(
  appName: string,
  latitude: number,
  longitude: number,
  label: string,
  onDone?: () => void,
): void {
  try {
    openLink(generateMapURL(appName, latitude, longitude, label)).catch((error) =>
      logger.error(LogFeatures.MESSAGING2, 'An error occurred ', failureText(error)),
    );
    onDone?.();
  } catch (error) {
    logger.error(LogFeatures.MESSAGING2, 'An exception occurred ', failureText(error));
  }
}
