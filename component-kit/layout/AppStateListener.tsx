import { useEffect, useEffectEvent } from 'react';
import { AppState, type AppStateStatus } from 'react-native';

export interface AppStateListenerProps {
  /** "active", "background" or, on iOS, "inactive". */
  onAppStateChanged: (state: AppStateStatus) => void;
}

/** Reports when the app leaves the screen and when it is back. Renders nothing. */
export function AppStateListener({ onAppStateChanged }: AppStateListenerProps) {
  const report = useEffectEvent(onAppStateChanged);
  useEffect(() => {
    const subscription = AppState.addEventListener('change', (state) => report(state));
    return () => subscription.remove();
  }, []);
  return null;
}
