/** The language wherever the driver's is not known. */
export const defaultLanguage = 'en';
