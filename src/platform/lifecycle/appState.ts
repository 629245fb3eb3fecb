import { AppState } from 'react-native';

export type AppActivity = 'active' | 'background' | 'inactive';

export function currentAppState(): AppActivity {
  return toActivity(AppState.currentState);
}

export function onAppStateChange(listener: (state: AppActivity) => void): () => void {
  const subscription = AppState.addEventListener('change', (state) => listener(toActivity(state)));
  return () => subscription.remove();
}

function toActivity(state: string | null | undefined): AppActivity {
  return state === 'background' || state === 'inactive' ? state : 'active';
}
