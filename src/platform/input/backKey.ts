import { BackHandler } from 'react-native';

/**
 * Listens to the phone's back key until the function that it gives back is called. The newest listener is asked
 * first; one that answers true has handled the press, and nobody else hears of it.
 */
export function onBackKey(listener: () => boolean): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', listener);
  return () => subscription.remove();
}
