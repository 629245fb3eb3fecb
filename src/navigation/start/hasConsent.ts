import { privacyPolicyConstants } from '@/core/constants/privacyPolicyConstants';
import { onceActive } from '@/platform/lifecycle/onceActive';
import { keyValueStore } from '@/platform/storage/keyValueStore';

/** Whether the driver has accepted the privacy policy on this device. */
export async function hasConsent(): Promise<boolean> {
  const { privacyPolicyKey, true: accepted } = privacyPolicyConstants;
  const read = () => keyValueStore.getItem(privacyPolicyKey);
  // A position can start the app after a restart of the phone, before the driver has unlocked it. The stored choices
  // cannot be read until then.
  const saved = await read()
    .catch(() => onceActive().then(read))
    .catch(() => undefined);
  return saved === accepted;
}
