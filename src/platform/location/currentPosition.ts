import {
  getCurrentPositionAsync,
  getLastKnownPositionAsync,
  requestForegroundPermissionsAsync,
} from 'expo-location';

/** A position of this age is good enough, and spares the wait for a new one. */
const maxAge = 60_000;

/** Where the device is. Asks for the permission where it is missing; rejects without it, and without reception. */
export async function getCurrentPosition(): Promise<{ latitude: number; longitude: number }> {
  const { granted } = await requestForegroundPermissionsAsync();
  if (!granted) throw new Error('The location may not be used');
  const { coords } = (await getLastKnownPositionAsync({ maxAge })) ?? (await getCurrentPositionAsync());
  return { latitude: coords.latitude, longitude: coords.longitude };
}
