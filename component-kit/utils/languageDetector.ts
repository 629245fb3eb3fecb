/** The part of the device's key-value store that the detector needs. */
export interface LanguageStore {
  getItem(key: string): Promise<string | null | undefined>;
  setItem(key: string, value: string): Promise<unknown>;
}

export interface LanguageDetector {
  /** The language in use when the app last ran, else the fallback. Never rejects. */
  detect(): Promise<string>;
  /** Remembers the language that came into use. A failed write costs only the memory, so it is ignored. */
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
        // The driver's choice still holds for this run.
      }
    },
  };
}
