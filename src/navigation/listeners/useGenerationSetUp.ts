import { useEffect } from 'react';
import { useSelector } from 'react-redux';
import { appConstants } from '@/core/constants/appConstants';
import { userTokenClaims } from '@/core/constants/userTokenClaims';
import { settingActions } from '@/core/device/state/settingActions';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { checkPermissionGrant, isPermissionMissing } from '@/core/permissions/requestPermission';
import { onLanguageSelected } from '@/core/startup/onLanguageSelected';
import { driverPlatform } from '@/core/store/driverPlatform';
import { store } from '@/core/store/store';
import type { RootState } from '@/core/store/storeTypes';
import { tryStep } from '@/core/utils/failures';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { getCurrentLanguage } from '@/settings/languageObject';

/**
 * Sets the app up for the driver's platform: asks for permissions, and on the fleet platform sets the driver's
 * language.
 */
export function useGenerationSetUp(): void {
  const platform = useSelector(driverPlatform);
  const preferences = useSelector(
    ({ serviceTimesData }: RootState) => serviceTimesData.preferenceRequestContent,
  );
  // biome-ignore lint/correctness/useExhaustiveDependencies: new preferences can change the language
  useEffect(() => {
    if (!platform) return;
    if (platform === 'fleet') setUpFleetDriver();
    void tryStep('permissions', requestPermissions);
  }, [platform, preferences]);
}

function setUpFleetDriver(): void {
  const { auth, serviceTimesData } = store.getState();
  const userId = auth.user?.[userTokenClaims.quillon];
  if (userId) void tryStep('user id', () => keyValueStore.setItem('userId', String(userId)));
  const code = serviceTimesData.preferenceRequestContent.driverPreferences.profile?.driverLanguage;
  // For a driver who has chosen none, the language in use stays.
  const language = code && getCurrentLanguage(code);
  logger.info(LogFeatures.GENERAL, 'Authentication Navigation | Default Language', language);
  if (language) onLanguageSelected(language);
}

async function requestPermissions(): Promise<void> {
  const results = await checkPermissionGrant(appConstants.permissionGrantType.requestPermissions);
  const text =
    'AuthenticationNavigation | useEffect | checkMandatoryPermissionsAgain | permission grant results';
  logger.info(LogFeatures.GENERAL, text, Object.values(results));
  store.dispatch(settingActions.setPermission(isPermissionMissing(results)));
}
