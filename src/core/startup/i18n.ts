import type { LanguageDetector } from 'component-kit/utils/languageDetector';
import type { TranslationResources } from 'component-kit/utils/registerLocale';
import { defaultLanguage } from './defaultLanguage';
import { fillPlaceholders, type TextValues } from './fillPlaceholders';

type LanguageListener = (languageCode: string) => void;

/** Looks the app's texts up in the language in use. */
class Translations {
  language: string = defaultLanguage;
  isInitialized = false;
  private resources: TranslationResources = {};
  private detector?: LanguageDetector;
  private isLanguageChosen = false;
  private readonly listeners = new Set<LanguageListener>();

  /** Resolves when the language that was in use last is in use again. */
  async init(resources: TranslationResources, detector: LanguageDetector): Promise<void> {
    this.resources = resources;
    this.detector = detector;
    const detected = await detector.detect();
    this.isInitialized = true;
    await this.changeLanguage(this.isLanguageChosen ? this.language : detected, true);
  }

  async changeLanguage(languageCode: string, isFirst = false): Promise<void> {
    const isNew = isFirst || languageCode !== this.language;
    this.language = languageCode;
    this.isLanguageChosen = true;
    // Before the set-up is done nobody can act on it; it is announced then.
    if (!isNew || !this.isInitialized) return;
    for (const listener of [...this.listeners]) listener(languageCode);
    await this.detector?.cacheUserLanguage(languageCode);
  }

  /** Calls the listener whenever the language changes, the first choice at the start included. */
  on(_event: 'languageChanged', listener: LanguageListener): () => void {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  }

  /**
   * The text under the key in the language in use, else the default text, else the key. With a `count` other
   * than 1 the text under the key with "_plural" goes first.
   */
  t(key: string, values?: TextValues): string;
  t(key: string, defaultText: string, values?: TextValues): string;
  t(key: string, second?: string | TextValues, third?: TextValues): string {
    const [defaultText, values] = typeof second === 'string' ? [second, third] : [key, second];
    const isPlural = values?.count !== undefined && values.count !== 1;
    const text = (isPlural ? this.find(`${key}_plural`) : undefined) ?? this.find(key) ?? defaultText;
    return fillPlaceholders(text, values);
  }

  dir(languageCode: string): 'rtl' | 'ltr' {
    return languageCode === 'ar' ? 'rtl' : 'ltr';
  }

  private find(key: string): string | undefined {
    const table = this.resources[this.language]?.translation;
    return table && Object.hasOwn(table, key) ? table[key] : undefined;
  }
}

export const i18n = new Translations();
