import {
  getCurrentPositionAsync,
  getLastKnownPositionAsync,
  requestForegroundPermissionsAsync,
} from 'expo-location';

/** Milliseconds. A recent position is good enough, and available at once. */
const maxAge = 60_000;

/** The position of the device. Asks for the permission if necessary. Rejects without it, and without reception. */
export async function getCurrentPosition(): Promise<{ latitude: number; longitude: number }> {
  const { granted } = await requestForegroundPermissionsAsync();
  if (!granted) throw new Error('The location may not be used');
  const { coords } = (await getLastKnownPositionAsync({ maxAge })) ?? (await getCurrentPositionAsync());
  return { latitude: coords.latitude, longitude: coords.longitude };
}
