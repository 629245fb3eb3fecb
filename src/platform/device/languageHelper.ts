import { requireOptionalNativeModule } from 'expo';

interface NativeLanguageHelper {
  setLanguage(code: string): void;
}

/** Reports the driver's language to the native part of the app, in builds that have this module. */
export const LanguageHelper: NativeLanguageHelper = {
  setLanguage: (code) =>
    requireOptionalNativeModule<NativeLanguageHelper>('LanguageHelper')?.setLanguage(code),
};
