/** The part of the device's key-value store that the detector needs. */
export interface LanguageStore {
  getItem(key: string): Promise<string | null | undefined>;
  setItem(key: string, value: string): Promise<unknown>;
}

export interface LanguageDetector {
  /** The language of the last run, or the fallback. Never rejects. */
  detect(): Promise<string>;
  /** Saves the language for the next run. Ignores a failure. */
  cacheUserLanguage(languageCode: string): Promise<void>;
}

export const storedLanguageKey = 'user-language';

export function languageDetector(fallbackLanguage: string, store: LanguageStore): LanguageDetector {
  return {
    async detect() {
      try {
        return (await store.getItem(storedLanguageKey)) || fallbackLanguage;
      } catch {
        return fallbackLanguage;
      }
    },
    async cacheUserLanguage(languageCode) {
      try {
        await store.setItem(storedLanguageKey, languageCode);
      } catch {
        // The language still applies to this run.
      }
    },
  };
}
