import { generateMapURL } from '@/core/navigationapps/mapAppLinks';
import { canOpenLink } from '@/platform/otherapps/links';
import { updateUserMapsPreference } from './cache/loginRows';

/** Whether the map app that the driver chose is still on the phone. If not, the choice is forgotten. */
export async function isMapApplicationSupported(
  appName: string,
  latitude: number,
  longitude: number,
  noneText: string,
): Promise<boolean> {
  const isThere = await canOpenLink(generateMapURL(appName, latitude, longitude, '')).catch(() => false);
  if (!isThere) await updateUserMapsPreference(noneText);
  return isThere;
}
