import { startTranslations } from './startTranslations';

/** Settles when the app's texts can be looked up; it never fails. */
export const translationsStarted = startTranslations();
