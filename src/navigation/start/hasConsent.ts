import { privacyPolicyConstants } from '@/core/constants/privacyPolicyConstants';
import { currentAppState, onAppStateChange } from '@/platform/lifecycle/appState';
import { keyValueStore } from '@/platform/storage/keyValueStore';

/** Whether the driver has accepted the privacy policy on this device. */
export async function hasConsent(): Promise<boolean> {
  const { privacyPolicyKey, true: accepted } = privacyPolicyConstants;
  const read = () => keyValueStore.getItem(privacyPolicyKey);
  // A position can start the app before its driver has unlocked the restarted phone, and his choices with it.
  const saved = await read()
    .catch(() => onceActive().then(read))
    .catch(() => undefined);
  return saved === accepted;
}

function onceActive(): Promise<void> {
  return new Promise((resolve) => {
    if (currentAppState() === 'active') return resolve();
    const stop = onAppStateChange((state) => {
      if (state !== 'active') return;
      stop();
      resolve();
    });
  });
}
