import { appConstants } from '@/core/constants/appConstants';
import { settingActions } from '@/core/device/state/settingActions';
import { i18n } from '@/core/startup/i18n';
import { languageActions } from '@/core/startup/state/languageActions';
import { translationsStarted } from '@/core/startup/translationsStarted';
import { platformOf } from '@/core/store/driverPlatform';
import { store } from '@/core/store/store';
import { tryStep } from '@/core/utils/failures';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { getCurrentLanguage } from '@/settings/languageObject';
import type { PasswordResetFlag } from '@/signin/signInTypes';
import { updateChangePasswordState, updatePrivacyPolicy } from '@/signin/state/authActions';

const { privacyPolicy, passwordConstants, settingConstant, languageConstants } = appConstants;

/** Restores the choices that outlive a sign-out. They are stored apart from the saved state, and replace its values. */
export async function restoreSettings(): Promise<void> {
  await tryStep('privacy policy', async () => {
    const text = await keyValueStore.getItem(privacyPolicy.privacyPolicyKey);
    store.dispatch(updatePrivacyPolicy(text === privacyPolicy.true));
  });
  await tryStep('password state', async () => {
    const text = await keyValueStore.getItem(passwordConstants.resetPasswordKey);
    if (text) store.dispatch(updateChangePasswordState(text as PasswordResetFlag));
  });
  await tryStep('notification sound', async () => {
    const text = await keyValueStore.getItem(settingConstant.NotificationSound);
    if (text) store.dispatch(settingActions.setNotificationSound(text === settingConstant.enabled));
  });
  await tryStep('language of requests', restoreLanguageOfRequests);
  await tryStep('language', restoreLanguage);
}

async function restoreLanguage(): Promise<void> {
  const text = await keyValueStore.getItem(languageConstants.asyncKeyRef);
  const { activeLanguage } = JSON.parse(text ?? '{}') as { activeLanguage?: string };
  // If the driver has chosen none, the app is in the language of the device.
  const label = activeLanguage ?? getCurrentLanguage(i18n.language)?.label;
  if (label) store.dispatch(languageActions.updateLanguageSelection(label, false));
}

/**
 * Sets the language in which the backend answers to that of the screens. Most drivers of the fleet platform have one in
 * their preferences instead.
 */
async function restoreLanguageOfRequests(): Promise<void> {
  await translationsStarted;
  const { auth, serviceTimesData } = store.getState();
  const { profile } = serviceTimesData.preferenceRequestContent.driverPreferences;
  if (platformOf(auth.selectedAppVersion) === 'fleet' && profile?.driverLanguage) return;
  store.dispatch(languageActions.setLanguage(i18n.language));
}
