import { useEffect } from 'react';
import { BackHandler } from 'react-native';

/** While a layer is on top, the back key of the phone asks it to close and reaches no page beneath. */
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
