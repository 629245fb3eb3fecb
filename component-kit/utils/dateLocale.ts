/**
 * The languages in which `moment` can write dates. A list, so that choosing a language does not load it: the start of
 * the app needs no dates.
 */
const dateLocales: readonly string[] =
  'ar bg cs da de en es et fi fr hr hu it lt lv nb nl pl pt ro ru sk sl sr sv tr uk'.split(' ');
const localeNames: Record<string, string> = { no: 'nb', nn: 'nb' };

let dateLocale = 'en';
let nextTextLocale: string | undefined;

/**
 * Sets the language of the names of months and weekdays. With `nextTextOnly` only for the next formatted text, so that
 * an English date in a report does not change the driver's language.
 */
export function setDateLocale(languageCode: string, nextTextOnly = false): void {
  const locale = toLocale(languageCode);
  if (nextTextOnly) {
    nextTextLocale = locale;
  } else {
    dateLocale = locale;
    nextTextLocale = undefined;
  }
}

export function getDateLocale(): string {
  return dateLocale;
}

/** The locale for a formatted text. A language that was set with `nextTextOnly` is then used up. */
export function takeTextLocale(): string {
  const locale = nextTextLocale ?? dateLocale;
  nextTextLocale = undefined;
  return locale;
}

function toLocale(languageCode: string): string {
  const language = languageCode.toLowerCase().split(/[-_]/)[0] ?? '';
  const name = localeNames[language] ?? language;
  return dateLocales.includes(name) ? name : 'en';
}
