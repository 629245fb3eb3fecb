import { BackHandler } from 'react-native';

/**
 * Listens to the phone's back key until the returned function is called. The newest listener is called first. When one
 * returns true, the press is handled and the others are not called.
 */
export function onBackKey(listener: () => boolean): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', listener);
  return () => subscription.remove();
}
