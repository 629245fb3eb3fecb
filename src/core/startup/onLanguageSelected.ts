import { appConstants } from '@/core/constants/appConstants';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { createNotImplementedWarning } from '@/core/utils/alerts';
import { LanguageHelper } from '@/platform/device/languageHelper';
import { platformKind } from '@/platform/device/platformKind';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { i18n } from './i18n';
import { languageActions } from './state/languageActions';

/** Sets the language of the whole app, and stores it for the next start. */
export function onLanguageSelected({ key, label }: { key?: string; label?: string }, showCard = false): void {
  if (!key || !label) {
    createNotImplementedWarning('LanguageSelectionPage');
    return;
  }
  store.dispatch(languageActions.updateLanguageSelection(label, showCard));
  store.dispatch(languageActions.setLanguage(key, i18n));
  keyValueStore
    .setItem(appConstants.languageConstants.asyncKeyRef, JSON.stringify({ activeLanguage: label, key }))
    .catch((error) => logger.warn(LogFeatures.GENERAL, 'UserSetting | language not saved', String(error)));
  if (platformKind() !== 'ios') LanguageHelper.setLanguage(key);
}
