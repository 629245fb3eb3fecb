import { kitTexts, type TextTable } from '../locales/kitTexts';

/** The app's translation tables by language code. */
export type TranslationResources = Record<string, { translation: TextTable } | undefined>;

/** Adds the kit's own texts to the app's tables; where both have a text, the app's stays. */
export function registerLocale(resources: TranslationResources): void {
  for (const [languageCode, resource] of Object.entries(resources)) {
    if (!resource || !Object.hasOwn(kitTexts, languageCode)) continue;
    resource.translation = { ...kitTexts[languageCode], ...resource.translation };
  }
}
