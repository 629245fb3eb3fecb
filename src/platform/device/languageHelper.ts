import { requireOptionalNativeModule } from 'expo';

interface NativeLanguageHelper {
  setLanguage(code: string): void;
}

/** Tells the system's side of the app which language the driver has chosen, in builds that have such a module. */
export const LanguageHelper: NativeLanguageHelper = {
  setLanguage: (code) =>
    requireOptionalNativeModule<NativeLanguageHelper>('LanguageHelper')?.setLanguage(code),
};
