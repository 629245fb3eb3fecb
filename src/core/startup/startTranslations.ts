import { setDateLocale } from 'component-kit/utils/dateLocale';
import { languageDetector } from 'component-kit/utils/languageDetector';
import { keyValueStore } from '../../platform/keyValueStore';
import { deviceLocales } from '../../platform/locales';
import { languageTables } from '../../translations/languageTables';
import { LogFeatures } from '../logging/LogFeatures';
import { logger } from '../logging/logger';
import { checkWritingDirection } from './checkWritingDirection';
import { defaultLanguage } from './defaultLanguage';
import { i18n } from './i18n';
import { loadTexts } from './loadTexts';

/** Resolves when the app speaks the driver's language: the one chosen last, else the best of the device's. */
export async function startTranslations(): Promise<void> {
  i18n.on('languageChanged', (languageCode) => {
    setDateLocale(languageCode);
    checkWritingDirection(languageCode).catch((error) =>
      logger.error(LogFeatures.GENERAL, 'i18n | error while restarting language: ', error),
    );
  });
  try {
    await i18n.init(loadTexts, languageDetector(deviceLanguage(), keyValueStore));
    logger.info(LogFeatures.GENERAL, 'translations ready., isInitialized: ', i18n.isInitialized);
  } catch (error) {
    logger.error(LogFeatures.GENERAL, 'i18n | error while initializing i18n: ', error);
  }
}

function deviceLanguage(): string {
  const spoken = deviceLocales().find(({ languageCode }) => Object.hasOwn(languageTables, languageCode));
  return spoken?.languageCode ?? defaultLanguage;
}
