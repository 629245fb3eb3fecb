import { useEffect } from 'react';
import { BackHandler } from 'react-native';

/** While there is a top layer, the phone's back key asks it to close and does not reach the page below. */
export function useCloseRequest(topLayer: string | undefined, onRequestClose?: () => void): void {
  useEffect(() => {
    if (topLayer === undefined) return;
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
      onRequestClose?.();
      return true;
    });
    return () => subscription.remove();
  }, [topLayer, onRequestClose]);
}
