import type { TextTable } from 'component-kit/locales/kitTexts';
import { registerLocale } from 'component-kit/utils/registerLocale';
import { languageTables } from '../../translations/languageTables';
import { LogFeatures } from '../logging/LogFeatures';
import { logger } from '../logging/logger';
import { defaultLanguage } from './defaultLanguage';

const tables: Readonly<Record<string, () => Promise<TextTable>>> = languageTables;

/** The texts of a language, the component kit's among them. English ones serve where they cannot be had. */
export async function loadTexts(languageCode: string): Promise<TextTable> {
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
