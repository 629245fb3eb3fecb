import { addPushTokenListener, getDevicePushTokenAsync } from 'expo-notifications';

/**
 * Reports the address for pushes to this device, now and at every change, or calls `onError` without a push service.
 */
export function onPushToken(
  listener: (token: string) => void,
  onError: (error: unknown) => void,
): () => void {
  const subscription = addPushTokenListener(({ data }) => listener(String(data)));
  getDevicePushTokenAsync().then(({ data }) => listener(String(data)), onError);
  return () => subscription.remove();
}
