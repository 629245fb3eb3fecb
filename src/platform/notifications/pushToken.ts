import { addPushTokenListener, getDevicePushTokenAsync } from 'expo-notifications';

/**
 * Reports the address under which push messages reach this device, now and whenever it changes. Without a push
 * service there is none, and `onError` hears why.
 */
export function onPushToken(
  listener: (token: string) => void,
  onError: (error: unknown) => void,
): () => void {
  const subscription = addPushTokenListener(({ data }) => listener(String(data)));
  getDevicePushTokenAsync().then(({ data }) => listener(String(data)), onError);
  return () => subscription.remove();
}
