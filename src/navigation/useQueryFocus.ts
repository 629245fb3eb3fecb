import { focusManager } from '@tanstack/react-query';
import { useEffect } from 'react';
import { onAppStateChange } from '../platform/appState';

/** Results of the backend are brought up to date when the driver comes back to the app. */
export function useQueryFocus(): void {
  useEffect(() => onAppStateChange((state) => focusManager.setFocused(state === 'active')), []);
}
