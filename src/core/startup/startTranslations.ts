import type { TextTable } from 'component-kit/locales/kitTexts';
import { setDateLocale } from 'component-kit/utils/dateLocale';
import { languageDetector } from 'component-kit/utils/languageDetector';
import { registerLocale } from 'component-kit/utils/registerLocale';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { deviceLocales } from '@/platform/device/locales';
import { restartApp } from '@/platform/lifecycle/restart';
import { showDialog } from '@/platform/screen/dialogs';
import { announceLanguage, isRightToLeft, setRightToLeft } from '@/platform/screen/writingDirection';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { languageTables } from '@/translations/languageTables';
import { defaultLanguage, i18n } from './i18n';

const tables: Readonly<Record<string, () => Promise<TextTable>>> = languageTables;

/** Resolves when the app speaks the driver's language: the one chosen last, else the best of the device's. */
export async function startTranslations(): Promise<void> {
  i18n.on('languageChanged', (languageCode) => {
    setDateLocale(languageCode);
    announceLanguage(languageCode);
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

/** Asks the driver for a restart if the language has another writing direction, which takes effect only at a start. */
async function checkWritingDirection(languageCode: string): Promise<void> {
  const direction = i18n.dir(languageCode);
  const wantsRightToLeft = direction === 'rtl';
  logger.info(LogFeatures.GENERAL, 'i18n | language changed to ', languageCode);
  logger.info(LogFeatures.GENERAL, 'i18n | changing rtl to ', direction);
  logger.debug(LogFeatures.GENERAL, 'i18n | chosen language is ', wantsRightToLeft ? 'RTL' : languageCode);
  const isFitting = isRightToLeft() === wantsRightToLeft;
  if (!isFitting) {
    logger.info(LogFeatures.GENERAL, 'i18n | manager was ', wantsRightToLeft ? 'not RTL' : 'RTL');
  }
  // Called even if the direction fits, to cancel a change that was planned for the next start.
  await setRightToLeft(wantsRightToLeft);
  if (!isFitting) askForRestart();
}

function askForRestart(): void {
  showDialog(
    i18n.t('popup.change_language.title', 'Restart Application'),
    i18n.t(
      'popup.change_language.message',
      'We need to restart the Corvanta application in order to complete your language preference change.',
    ),
    [
      { text: i18n.t('popup.change_language.ok', 'OK'), onPress: restartApp },
      {
        text: i18n.t('popup.change_language.later', 'Restart later'),
        onPress: () => logger.info(LogFeatures.GENERAL, 'i18n | Cancel Pressed'),
      },
    ],
  );
}

/** The texts of a language, with those of the component kit; the English ones if they cannot be loaded. */
async function loadTexts(languageCode: string): Promise<TextTable> {
  const loadTable = Object.hasOwn(tables, languageCode) ? tables[languageCode] : undefined;
  try {
    if (loadTable) return withKitTexts(languageCode, await loadTable());
  } catch (error) {
    logger.error(LogFeatures.GENERAL, 'i18n | texts not loaded: ', languageCode, error);
  }
  return withKitTexts(defaultLanguage, await languageTables.en());
}

function withKitTexts(languageCode: string, translation: TextTable): TextTable {
  const resource = { translation };
  registerLocale({ [languageCode]: resource });
  return resource.translation;
}
