import { kitTexts, type TextTable } from '../locales/kitTexts';

/** The app's translation tables by language code. */
export type TranslationResources = Record<string, { translation: TextTable } | undefined>;

/** Adds the texts of the kit to the app's tables, except those that the app has itself. */
export function registerLocale(resources: TranslationResources): void {
  for (const [languageCode, resource] of Object.entries(resources)) {
    if (!resource || !Object.hasOwn(kitTexts, languageCode)) continue;
    resource.translation = { ...kitTexts[languageCode], ...resource.translation };
  }
}
