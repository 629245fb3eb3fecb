import { privacyPolicyConstants } from '@/core/constants/privacyPolicyConstants';
import { onceActive } from '@/platform/lifecycle/onceActive';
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
