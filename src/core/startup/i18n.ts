import type { TextTable } from 'component-kit/locales/kitTexts';
import type { LanguageDetector } from 'component-kit/utils/languageDetector';

/** The language wherever the driver's is not known. */
export const defaultLanguage = 'en';

type LanguageListener = (languageCode: string) => void;

/** Looks the app's texts up in the language in use. */
class Translations {
  language: string = defaultLanguage;
  isInitialized = false;
  private texts: Readonly<TextTable> = {};
  private loadTexts: (languageCode: string) => Promise<Readonly<TextTable>> = async () => ({});
  private detector?: LanguageDetector;
  private isLanguageChosen = false;
  private readonly listeners = new Set<LanguageListener>();

  /** Resolves when the language that was in use last is in use again. `loadTexts` never rejects. */
  async init(loadTexts: typeof this.loadTexts, detector: LanguageDetector): Promise<void> {
    this.loadTexts = loadTexts;
    this.detector = detector;
    const detected = await detector.detect();
    this.isInitialized = true;
    await this.changeLanguage(this.isLanguageChosen ? this.language : detected, true);
  }

  /** Changes the language. The texts change, and the listeners are called, when the new texts are loaded. */
  async changeLanguage(languageCode: string, isFirst = false): Promise<void> {
    const isNew = isFirst || languageCode !== this.language;
    this.language = languageCode;
    this.isLanguageChosen = true;
    // The end of the set-up announces the language: before that no listener could act on it.
    if (!isNew || !this.isInitialized) return;
    const remembered = this.detector?.cacheUserLanguage(languageCode);
    const texts = await this.loadTexts(languageCode);
    // Another language may have been chosen since.
    if (languageCode === this.language) {
      this.texts = texts;
      for (const listener of [...this.listeners]) listener(languageCode);
    }
    // At a start only the texts are awaited, since the first screen waits for them.
    if (!isFirst) await remembered;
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
    return Object.hasOwn(this.texts, key) ? this.texts[key] : undefined;
  }
}

export const i18n = new Translations();

type TextValues = Readonly<Record<string, unknown>>;

/**
 * Replaces each "{{name}}" by its value. A placeholder without a value is removed, with one of the blanks around it.
 */
export function fillPlaceholders(text: string, values: TextValues = {}): string {
  return text.replace(/( ?)\{\{([^{}]+)\}\}( ?)/g, (_all, before: string, name: string, after: string) => {
    const value = Object.hasOwn(values, name) ? values[name] : undefined;
    if (value === undefined || value === null) return before && after ? ' ' : before + after;
    return `${before}${value}${after}`;
  });
}
